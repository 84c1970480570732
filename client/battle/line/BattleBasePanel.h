#pragma once

#include "client/battle/PlayButton.h"
#include "client/battle/line/AttackPointsTooltip.h"
#include "client/battle/line/ScoringUsers.h"
#include "client/core/BattleSceneEvents.h"
#include "client/core/GamePanel.h"
#include "client/hud/StatsAnimator.h"
#include "engine/stage/Camera.h"
#include "framework/core/Bind.h"

namespace client {

/// Base of the screens on which players fight, including trainings, which the client runs itself. Has what
/// they share: the button that rolls the dice, the list of attack points, and the events that control the
/// battle scene.
class BattleBasePanel : public GamePanel {
public:
    using Fighters = BattleHeroesEventData::Team;

    static void Describe(engine::Descriptor<BattleBasePanel>& d);

    std::int64_t BattleId() const { return _battleId; }
    std::int32_t LineIndex() const { return _lineIndex; }
    StatsAnimator& ScoreAnimator() const { return *_scoreAnimator; }

    void ChangeVisibility(bool visible) override;
    /// Lets the popup for a new level wait until the roll's result has been announced.
    bool DelaysNewLevel() const override { return _playButton->IsRolling(); }

    /// Shows the scores of both teams. Fighters whose `currentScore` is above their `previousScore` have just
    /// scored.
    virtual void UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                             const Fighters& team2Fighters);
    /// Returns the points of the player's side that are held back because of a roll. Always 0 in trainings.
    std::int64_t DelayedScore() const;

protected:
    /// Sets the battle and the line that the screen shows, and to which the player's rolls add points. A
    /// `battleId` of 0 means no battle.
    void ChooseLine(std::int64_t battleId, std::int32_t lineIndex);
    /// `teamWon` is 1 or 2, or 0 if no team has won.
    void UpdateHeroes(bool isMyBattle, Fighters team1, Fighters team2, bool initialSetup,
                      std::int32_t teamWon) const;
    static void ScheduleHeroAttack(std::int64_t attackerId, std::int64_t opponentId);
    /// Wraps a callback so that it does nothing after the screen has been closed, even if it is open again.
    template <class F>
    auto InThisOpening(F call) {
        return framework::Bind(this, [this, call, opening = _opening] {
            if (opening == _opening) call();
        });
    }
    void OnDisable() override { ++_opening; }

    std::int64_t _battleId = 0;
    std::int32_t _lineIndex = 0;
    /// An update about the player that arrived during a roll and isn't shown yet. Normally shown at the next
    /// `ScoreUpdateExecute`, when the roll's result has been presented. Always null in trainings.
    std::shared_ptr<const game::model::BattleData> _dataUpdate;

    engine::Ref<PlayButton> _playButton;
    engine::Ref<framework::MultiSwitch> _playButtonSwitch;
    engine::Ref<framework::MultiSwitch> _dicesSwitch;
    engine::Ref<AttackPointsTooltip> _attackPoints;

private:
    /// Adds the player if the team doesn't have them yet, because the player's hero is shown even before it
    /// scores.
    static void AddOurFighter(Fighters& team);
    engine::Ref<ScoringUsers> _scoringUsers;
    engine::Ref<StatsAnimator> _scoreAnimator;
    std::vector<engine::Ref<engine::Camera>> _cameras;
    int _opening = 0;
};

}  // namespace client
