#pragma once

#include <set>

#include "client/banners/GuildBanner.h"
#include "client/battle/BattlePlayButton.h"
#include "client/battle/line/AttackPointsTooltip.h"
#include "client/battle/line/BattleBasePanel.h"
#include "client/battle/scene/BattleHeroFollower.h"
#include "client/battle/scene/BattleLocation.h"
#include "client/core/BattlePanelConfig.h"
#include "client/core/ShowBottomMenuCondition.h"
#include "client/core/UpdateEvents.h"
#include "framework/ui/IsFullScreenCondition.h"
#include "framework/ui/ProgressBar.h"
#include "game/model/Events.h"
#include "game/model/TeamScores.h"

namespace game::model {
class BattleLog;
}

namespace client {

/// One line of a guild battle: where the player rolls the dice, and sees who scores.
class BattlePanel final : public BattleBasePanel,
                          public framework::Listens<ScoreUpdateExecute, game::model::BattleActionEventData,
                                                    game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<BattlePanel>& d);

    PanelType Type() const override { return PanelType::Battle; }
    void RequestRefreshedData() override;
    bool ShouldPlayMusic() const override;
    void UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                     const Fighters& team2Fighters) override;

    void ShareLineInChat();
    /// Leaves a preview, together with the panel that has opened it.
    void OnTapToClose();

    void OnEvent(const ScoreUpdateExecute& event) override;
    void OnEvent(const game::model::BattleActionEventData& event) override;
    void OnEvent(const game::model::BattleLog& battles) override;

private:
    using Battle = game::model::Battle;
    /// A battle's id and the line in it.
    using Line = std::pair<std::int64_t, std::int32_t>;

    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;
    void OnEnable() override;
    void OnDisable() override;

    void ShowLinePoints(std::int32_t points);
    void StartFollowing();
    void FetchBattle();
    void InitialSetup();
    void ShowGuilds();
    void ShowFighters();
    void SetupAttackPoints();

    void UpdateSkirmishModeEnabled();

    void ReadScore();
    void UpdateBattleData(const game::model::BattleData& data, bool updateHeroes);
    void UpdateBattleState();
    void ShowTimer(std::int64_t lineEnd);
    void HideTimer();
    void UpdateTotalScore();

    /// Asks again and again until the server has closed the line. Goes on when another one is shown.
    void GetLineState(Line line);
    void OnLineState(Line line);

    static bool IsItMyBattle(const Battle* battle);
    bool IsLineFinished() const;
    game::model::TeamScores LineScore() const;
    /// 0 while the line is on, and when nobody has won it.
    std::int32_t TeamWon() const;

    engine::Ref<BattlePlayButton> _playButton;
    engine::Ref<framework::TextSetter> _scoreTeam1;
    engine::Ref<framework::TextSetter> _scoreTeam2;
    engine::Ref<framework::ProgressBarBase> _scoreProgress;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;
    engine::Ref<framework::MultiSwitch> _playButtonSwitch;
    engine::Ref<framework::MultiSwitch> _dicesSwitch;
    engine::Ref<framework::MultiSwitch> _isPreviewSwitch;
    engine::Ref<framework::MultiSwitch> _shareInfo;
    engine::Ref<AttackPointsTooltip> _attackPoints;
    engine::Ref<BattleLocation> _location;
    engine::Ref<framework::TextSetter> _linePointsText;
    engine::Ref<framework::MultiSwitch> _linePointsSwitch;
    engine::Ref<framework::MultiSwitch> _lineTierSwitch;
    engine::Ref<engine::Label> _totalScore1;
    engine::Ref<engine::Label> _totalScore2;
    engine::Ref<framework::MultiSwitch> _totalScoreSwitch;
    engine::Ref<BattlegroundNameSetter> _battlegroundName;

    bool _isPreview = false;
    bool _isItMyBattle = false;
    /// The line's, as far as its changes have been told. The state tree may be ahead of them, with an own
    /// roll that is still to be held back.
    std::optional<game::model::TeamScores> _toldScore;
    /// The last update that was in the tree when the score was read from there. What is told of it or of
    /// earlier ones comes too late.
    std::int32_t _readUpdate = 0;
    /// Since the screen was opened.
    game::model::TeamScores _shownScore;
    /// Own points on their way to the score.
    std::int64_t _flyingScore = 0;
    engine::RoutineHandle _skirmishRoutine;
    /// Over by the clock, but not closed by the server yet.
    std::set<Line> _endingLines;
};

/// The battle is a screen with the menu below it when it is played, and neither when it is only watched.
class BattlePanelIsFullScreenCondition final : public framework::IsFullScreenCondition {
public:
    static void Describe(engine::Descriptor<BattlePanelIsFullScreenCondition>&) {}
    bool GetCondition(const framework::PanelConfig* config) const override;
};
class BattlePanelShowBottomMenuCondition final : public ShowBottomMenuCondition {
public:
    static void Describe(engine::Descriptor<BattlePanelShowBottomMenuCondition>&) {}
    bool GetCondition(const framework::PanelConfig* config) const override;
};

}  // namespace client
