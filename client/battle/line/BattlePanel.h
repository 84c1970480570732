#pragma once

#include <set>

#include "client/banners/GuildBanner.h"
#include "client/battle/line/LiveBattlePanel.h"
#include "client/battle/scene/BattleLocation.h"
#include "client/core/BattlePanelConfig.h"
#include "client/core/ShowBottomMenuCondition.h"
#include "framework/ui/IsFullScreenCondition.h"
#include "framework/ui/ProgressBar.h"

namespace client {

/// Shows one line of a guild battle. The player rolls the dice there, or only watches.
class BattlePanel final : public PanelWith<BattlePanelConfig, LiveBattlePanel> {
public:
    static void Describe(engine::Descriptor<BattlePanel>& d);

    PanelType Type() const override { return PanelType::Battle; }
    bool ShouldPlayMusic() const override;
    void UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                     const Fighters& team2Fighters) override;

    void ShareLineInChat();
    /// Closes a preview, together with the panel that has opened it. Does nothing if the battle was opened to
    /// play.
    void OnTapToClose();

private:
    /// The id of a battle and the index of one of its lines.
    using Line = std::pair<std::int64_t, std::int32_t>;

    void Setup(const BattlePanelConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    void OnFollowing() override;
    void ShowBattle() override;
    void OnBattleChanged() override;
    void ShowScores(const game::model::BattleData::Line& line) override;
    bool AcceptUpdate(const game::model::BattleData& data) override;
    void OnFetched() override;
    bool IsWatched() const override { return _isPreview; }
    bool IsObserver() const override;
    bool OwnsLine() const override;

    /// Returns whether the line can be shown: both of its sides have fighters, or an update has contained all
    /// lines of the battle (see `Battle::wasFullUpdate`). Before the line is requested, the state tree may
    /// contain only the few fighters who have just scored.
    bool IsLineKnown() const;
    /// Clears the scores and fighters, so that nothing is left of another line.
    void ClearLine();
    void ShowLinePoints(std::int32_t points);
    void ShowGuilds();
    /// Updates the attack bonus now and, from the battle's start on, every second.
    void UpdateSkirmishModeEnabled();

    void ReadScore();
    void UpdateBattleState();
    /// Called by the timer at the line's end. The heroes react at once, without waiting for the server.
    void OnTimeUp();
    void UpdateTotalScore();

    /// Requests the line's state every second while `IsEnding` returns true, but not after a refusal.
    /// Continues even if the screen shows another line by then.
    void GetLineState(Line line);
    void OnLineState(Line line);
    /// Returns whether the line's time has run out recently, but the server hasn't closed it yet. False after
    /// a reload until the server mentions the battle again.
    static bool IsEnding(Line line);

    engine::Ref<framework::TextSetter> _scoreTeam1;
    engine::Ref<framework::TextSetter> _scoreTeam2;
    engine::Ref<framework::ProgressBarBase> _scoreProgress;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;
    engine::Ref<framework::MultiSwitch> _isPreviewSwitch;
    engine::Ref<framework::MultiSwitch> _shareInfo;
    engine::Ref<BattleLocation> _location;
    engine::Ref<framework::TextSetter> _linePointsText;
    engine::Ref<framework::MultiSwitch> _linePointsSwitch;
    engine::Ref<framework::MultiSwitch> _lineTierSwitch;
    engine::Ref<engine::Label> _totalScore1;
    engine::Ref<engine::Label> _totalScore2;
    engine::Ref<framework::MultiSwitch> _totalScoreSwitch;
    engine::Ref<BattlegroundNameSetter> _battlegroundName;

    bool _isPreview = false;
    /// The line's score from the server, including the points that are held back. Empty until it is first
    /// read from the state tree. Later changes are taken from events, because the state tree may already
    /// contain a roll that `UnshownScore` doesn't include yet.
    std::optional<game::model::TeamScores> _latestScore;
    /// The latest update that the state tree contained when the score was read from it. Notifications of this
    /// and earlier updates are ignored.
    std::int32_t _readUpdate = 0;
    engine::RoutineHandle _skirmishRoutine;
    /// Lines for which `GetLineState` is running or was refused.
    std::set<Line> _endingLines;
};

/// A line that was opened only to watch (`isPreview`) is a popup without the bottom menu. Otherwise it is a
/// full screen with the menu.
class BattlePanelIsFullScreenCondition final : public framework::IsFullScreenCondition {
public:
    static void Describe(engine::Descriptor<BattlePanelIsFullScreenCondition>&) {}
    bool GetCondition(const framework::PanelConfig* config) const override {
        return IsOpenedToPlay<BattlePanelConfig>(config);
    }
};
class BattlePanelShowBottomMenuCondition final : public ShowBottomMenuCondition {
public:
    static void Describe(engine::Descriptor<BattlePanelShowBottomMenuCondition>&) {}
    bool GetCondition(const framework::PanelConfig* config) const override {
        return IsOpenedToPlay<BattlePanelConfig>(config);
    }
};

}  // namespace client
