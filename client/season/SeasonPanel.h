#pragma once

#include "client/core/GamePanel.h"
#include "client/core/WaitingSign.h"
#include "client/season/SeasonDayInfoSlot.h"
#include "client/season/SeasonPanelBossEventSlot.h"
#include "client/season/SeasonPanelChestSlot.h"
#include "client/season/ranking/SeasonRankingSlot.h"
#include "framework/core/Listens.h"
#include "framework/ui/Slots.h"
#include "game/model/BattleLog.h"
#include "game/model/Season.h"

namespace client {

/// The season at a glance: the guild's next battle and its neighbours in the table, and what can be opened.
class SeasonPanel final
    : public GamePanel,
      public framework::Listens<game::model::LeaguePreview, game::model::Season, game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<SeasonPanel>& d);

    PanelType Type() const override { return PanelType::SeasonPanel; }
    void RequestRefreshedData() override;

    void OnEvent(const game::model::LeaguePreview&) override;
    void OnEvent(const game::model::Season&) override { SetupChests(); }
    void OnEvent(const game::model::BattleLog&) override { SetupBossEvent(); }

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;
    void OnEnable() override;
    void OnDisable() override;

    /// Runs again when the battle begins and when "Tomorrow" becomes "Today".
    void SetupNextBattle();
    void SetupRanking();
    void SetupChests();
    void SetupBossEvent();

    engine::Ref<SeasonDayInfoSlot> _nextBattle;
    engine::Ref<framework::MultiSwitch> _hasNextBattle;
    engine::RoutineHandle _nextBattleRoutine;
    /// As many rows as are shown around the player's guild.
    std::vector<engine::Ref<SeasonRankingSlot>> _rankingSlots;
    std::vector<engine::Ref<SeasonPanelChestSlot>> _preCreatedChestSlots;
    /// For those that find no place there.
    engine::Ref<framework::Slots> _chestSlots;
    engine::Ref<SeasonPanelBossEventSlot> _bossEvent;
    engine::Ref<WaitingSign> _waiting;
};

}  // namespace client
