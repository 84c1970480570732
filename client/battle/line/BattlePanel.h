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

/// One line of a guild battle: where the player rolls the dice, and sees who scores.
class BattlePanel final : public PanelWith<BattlePanelConfig, LiveBattlePanel> {
public:
    static void Describe(engine::Descriptor<BattlePanel>& d);

    PanelType Type() const override { return PanelType::Battle; }
    bool ShouldPlayMusic() const override;
    void UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                     const Fighters& team2Fighters) override;

    void ShareLineInChat();
    /// Leaves a preview, together with the panel that has opened it.
    void OnTapToClose();

private:
    /// A battle's id and the line in it.
    using Line = std::pair<std::int64_t, std::int32_t>;

    void Setup(const BattlePanelConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    void OnFollowing() override;
    void ShowBattle() override;
    void OnBattleChanged() override;
    void ShowScores(const game::model::BattleData::Line& line) override;
    bool IsNews(const game::model::BattleData& data) override;
    void OnFetched() override;
    bool IsWatched() const override { return _isPreview; }
    bool IsObserver() const override;
    bool OwnsLine() const override;

    /// Of a line that hasn't been asked for there may be single fighters, who have just scored.
    bool IsLineKnown() const;
    /// Neither scores nor fighters, so that nothing is left of another line.
    void ShowNobody();
    void ShowLinePoints(std::int32_t points);
    void ShowGuilds();
    void UpdateSkirmishModeEnabled();

    void ReadScore();
    void UpdateBattleState();
    void UpdateTotalScore();

    /// Asks again and again until the server has closed the line. Goes on when another one is shown.
    void GetLineState(Line line);
    void OnLineState(Line line);
    /// Over by the clock, but not closed by the server yet.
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
    /// The line's, as far as its changes have been told. The state tree may be ahead of them, with an own
    /// roll that is still to be held back. Missing until the line is known.
    std::optional<game::model::TeamScores> _toldScore;
    /// The last update that was in the tree when the score was read from there. What is told of it or of
    /// earlier ones comes too late.
    std::int32_t _readUpdate = 0;
    engine::RoutineHandle _skirmishRoutine;
    /// Those whose end has been asked for.
    std::set<Line> _endingLines;
};

/// The battle is a screen with the menu below it when it is played, and neither when it is only watched.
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
