/*
 * Extends the live battle screen with what a boss event needs: a streak, a location and a ranking.
 * The base class drives it through the private overrides, while the public methods serve the panel
 * system, the ranking button and score events.
 */
#pragma once

#include "client/battle/line/LiveBattlePanel.h"
#include "client/battle/scene/BossEventLocation.h"
#include "client/core/BossEventConfigs.h"
#include "client/events/BossEventRankingPreview.h"
#include "client/events/BossEventStreakBehaviour.h"

namespace client {

/// The screen on which the player fights a boss, together with other players.
class BossEventPanel final : public PanelWith<BossEventPanelConfig, LiveBattlePanel> {
public:
    static void Describe(engine::Descriptor<BossEventPanel>& d);

    PanelType Type() const override { return PanelType::BossEvent; }

    void OpenRanking();

    using LiveBattlePanel::OnEvent;
    // Hides the base's overloads of the same name, so the using declaration above has to bring
    // them back.
    void OnEvent(const ScoreUpdateExecute& event) override;

private:
    void Setup(const BossEventPanelConfig& config) override;
    void OnDisable() override;

    void OnFollowing() override;
    void ShowBattle() override;
    void OnBattleChanged() override;
    // New scores can change the player's place. The line isn't needed, because the ranking is read
    // from the battle itself.
    void ShowScores(const game::model::BattleData::Line&) override { UpdateRanking(false); }

    void UpdateBattleState();
    /// Shows the higher attack bonus when the last half hour begins.
    void AwaitSkirmishMode();
    void UpdateAttackMultiplier();
    void UpdateRanking(bool initialSetup);

    engine::Ref<BossEventStreakBehaviour> _streak;
    engine::Ref<BossEventLocation> _location;
    engine::Ref<framework::TextSetter> _rankingText;
    engine::Ref<BossEventRankingPreview> _rankingPreview;
    // The pending wait for the skirmish mode. Starting a new wait or disabling the panel stops it.
    engine::RoutineHandle _skirmishRoutine;
};

}  // namespace client
