#pragma once

#include "client/banners/GuildBanner.h"
#include "client/battle/TrainingDicesController.h"
#include "client/battle/TrainingPlayButton.h"
#include "client/battle/line/BattleBasePanel.h"
#include "client/battle/scene/BattleLocation.h"
#include "client/heroes/HeroRenderer.h"
#include "client/rewards/ItemSlot.h"
#include "client/training/TrainingBehaviour.h"
#include "client/training/TrainingConfigs.h"
#include "client/training/TrainingSkirmishBehaviour.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/ProgressBar.h"

namespace game::model {
struct TutorialBlockedInputClicked;
struct TutorialStoppedEventData;
}  // namespace game::model

namespace client {

/// A battle against straw men. The player rolls the dice, and the tutorial or `TrainingSkirmishBehaviour`
/// controls the other fighters.
class TrainingPanel final : public PanelWith<TrainingPanelConfig, BattleBasePanel>,
                            public framework::Listens<ScoreUpdateExecute, ShowRollResultEventData,
                                                      game::model::TutorialBlockedInputClicked,
                                                      game::model::TutorialStoppedEventData> {
public:
    static void Describe(engine::Descriptor<TrainingPanel>& d);

    PanelType Type() const override { return PanelType::TrainingPanel; }

    /// Both make the button or the dice grow and shrink `times` times, even while the game is paused.
    void BumpPlayButton(int times, std::function<void()> onFinish);
    void BumpDices(int times, std::function<void()> onFinish);
    /// Shows or hides a dark cover behind the dice and the guild master.
    void ChangeDarkVisible(bool isVisible);
    /// Darkens everything, including the dice and the guild master, for when the player has to tap something
    /// outside the panel.
    void DarkenAll();
    void ChangeGoalActive(bool isActive);
    void PlayGiftAnimation(std::function<void()> onFinish);
    void StartSkirmish();
    void Attack(std::int64_t fighterId, std::int64_t score);
    /// Whether the score on screen includes all points of the player's side, even those of the latest roll.
    bool ShowsWholeScore() const;
    /// If the goal hasn't been reached, lets the last fighter of the player's team score the missing points.
    /// Call this after the last roll.
    void AttackForRestOfGoal();

    /// Null if the panel was opened for a training that doesn't exist.
    const Trainings::Training& Training() const { return _data; }
    bool IsRolling() const { return _playButton->IsRolling(); }
    /// The world position from which the goal's reward starts to fly.
    engine::Vec3 GoalRewardPosition() const { return _goalTransform->WorldPosition(); }
    TrainingDicesController& Dices() const { return *_dices; }
    AttackPointsTooltip& AttackPoints() const { return *_attackPoints; }
    /// The figures in the first two places of the player's team. In the second training, these are the player
    /// and the guild master, in the third another member and the guild master.
    HeroRenderer& OurHero() const { return *_ourHero; }
    HeroRenderer& GmHero() const { return *_gmHero; }

    void OnClickRoll();
    void OnGiftAnimationFinished();

    void UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                     const Fighters& team2Fighters) override;

    void OnEvent(const ShowRollResultEventData&) override;
    void OnEvent(const ScoreUpdateExecute& event) override;
    void OnEvent(const game::model::TutorialBlockedInputClicked&) override;
    void OnEvent(const game::model::TutorialStoppedEventData&) override { ChangeDarkVisible(false); }

private:
    void Setup(const TrainingPanelConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    /// Adds the points from rolls to the player's score. Returns false if there are none.
    bool AddRolledScore();
    void ShowLinePoints();
    void ShowGoal();
    void ShowGuilds();

    bool HasEnded() const;
    /// Updates everything that depends on whether the skirmish has started or ended.
    void UpdateBattleState();
    void ShowClock();
    /// Shows the current score and which fighters have just scored.
    void UpdateBattle();
    void ShowHeroes(bool initialSetup) const;
    /// Makes the next roll a critical attack.
    void SetupCritStepNo();

    void ScheduleHint();
    void ShowHint();
    void ShowWarning(std::string_view tag);
    void HideHints();

    engine::Ref<framework::TextSetter> _scoreTeam1;
    engine::Ref<framework::TextSetter> _scoreTeam2;
    engine::Ref<framework::ProgressBarBase> _scoreProgress;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<engine::Label> _timerLabel;
    engine::Ref<framework::MultiSwitch> _finishedLabelSwitch;
    engine::Ref<BattleLocation> _location;
    engine::Ref<framework::TextSetter> _linePointsText;
    engine::Ref<framework::MultiSwitch> _linePointsSwitch;
    engine::Ref<framework::MultiSwitch> _goalSwitch;
    engine::Ref<framework::MultiSwitch> _goalClaimedSwitch;
    /// On if the training has a goal.
    engine::Ref<framework::MultiSwitch> _isCollectableSwitch;
    engine::Ref<ItemSlot> _goalReward;
    engine::Ref<framework::TextSetter> _goalLabel;
    engine::Ref<engine::Node> _goalTransform;
    engine::Ref<engine::Node> _playButtonTransform;
    engine::Ref<TrainingDicesController> _dices;
    engine::Ref<engine::Node> _dicesTransform;
    engine::Ref<framework::MultiSwitch> _darkSwitch;
    /// The guild master's figure beside the speech bubble. Hidden if the guild master is one of the fighters.
    engine::Ref<engine::Node> _guildMasterMessage;
    engine::Ref<framework::MultiSwitch> _messagePositionSwitch;
    engine::Ref<framework::MultiSwitch> _warningMessageSwitch;
    engine::Ref<engine::Label> _warningLabel;
    engine::Ref<framework::MultiSwitch> _tutorialHandHintSwitch;
    engine::Ref<framework::MultiSwitch> _giftAnimationSwitch;
    engine::Ref<HeroRenderer> _ourHero;
    engine::Ref<HeroRenderer> _gmHero;
    engine::Ref<TrainingBehaviour> _trainingBehaviour;
    engine::Ref<TrainingSkirmishBehaviour> _trainingSkirmish;

    Trainings::Training _data;
    engine::RoutineHandle _warningMessageCoroutine;
    engine::RoutineHandle _showHandCoroutine;
    engine::RoutineHandle _critCoroutine;
    std::function<void()> _giftAnimationFinished;
};

}  // namespace client
