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

/// An overview of the season: the next battle of the player's guild, its neighbours in the ranking, the
/// chests that can be opened and the boss event.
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

    /// Shows the guild's next battle. Runs again when that battle starts and when "Tomorrow" becomes "Today".
    void SetupNextBattle();
    void SetupRanking();
    void SetupChests();
    void SetupBossEvent();

    engine::Ref<SeasonDayInfoSlot> _nextBattle;
    engine::Ref<framework::MultiSwitch> _hasNextBattle;
    engine::RoutineHandle _nextBattleRoutine;
    /// The rows for the player's guild and its neighbours in the ranking.
    std::vector<engine::Ref<SeasonRankingSlot>> _rankingSlots;
    std::vector<engine::Ref<SeasonPanelChestSlot>> _preCreatedChestSlots;
    /// Holds the chests for which there are no slots in `_preCreatedChestSlots`.
    engine::Ref<framework::Slots> _chestSlots;
    engine::Ref<SeasonPanelBossEventSlot> _bossEvent;
    engine::Ref<WaitingSign> _waiting;
};

}  // namespace client
