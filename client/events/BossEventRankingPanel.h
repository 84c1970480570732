#pragma once

#include <optional>
#include <set>

#include "client/core/BossEventConfigs.h"
#include "client/core/GamePanel.h"
#include "client/core/WaitingSign.h"
#include "client/events/BossEventRankingSlot.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/RecycledSlots.h"
#include "framework/ui/ScrollRectEx.h"
#include "game/model/BattleActionsBase.h"
#include "game/model/BattleLog.h"

namespace client {

/// The ranking of a boss event, with the rewards for the best places. It's available during and after the
/// event.
class BossEventRankingPanel final : public PanelWith<BossEventRankingPanelConfig>,
                                    public framework::Listens<game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<BossEventRankingPanel>& d);

    PanelType Type() const override { return PanelType::BossEventRanking; }
    void RequestRefreshedData() override { RequestRanking(); }

    void OnEvent(const game::model::BattleLog&) override;

    void EnterBattle();

private:
    void Setup(const BossEventRankingPanelConfig& config) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    void RequestRanking();
    void Setup();
    void ShowTimeLeft(std::int64_t end);
    void ShowOwnRow();
    void SetupRow(BossEventRankingSlot& row, int index);
    /// Requests the profile of the row's player if it's missing, which happens when players enter the ranking
    /// while the panel is open.
    void RequestMissingProfile(BossEventRankingSlot& row);

    engine::Ref<framework::ScrollRectEx> _scroll;
    engine::Ref<framework::RecycledSlots> _slots;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _hasFighters;
    /// The player's own row, which stays visible when the list scrolls.
    engine::Ref<BossEventRankingSlot> _ownRow;
    engine::Ref<framework::MultiSwitch> _hasOwnRow;
    /// 1 while the boss can be fought.
    engine::Ref<framework::MultiSwitch> _isOn;
    engine::Ref<WaitingSign> _waiting;

    std::int64_t _battleId = 0;
    /// Whether the server has sent all fighters. Until then, it isn't known whether the player or anybody
    /// else has taken part, so the panel says nothing about it.
    bool _areFightersLoaded = false;
    game::model::BattleActionsBase::FighterList _fighters;
    /// The players whose profiles have already been requested, even if the server has none. `nullopt` until
    /// the request for all fighters' profiles has ended.
    std::optional<std::set<std::int64_t>> _requestedProfiles;
};

}  // namespace client
