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

/// The ranking of a boss event while it runs and after, with what each place is worth.
class BossEventRankingPanel final : public PanelWith<BossEventRankingPanelConfig>,
                                    public framework::Listens<game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<BossEventRankingPanel>& d);

    PanelType Type() const override { return PanelType::BossEventRanking; }
    void RequestRefreshedData() override { AskServer(); }

    void OnEvent(const game::model::BattleLog&) override;

    void EnterBattle();

private:
    void Setup(const BossEventRankingPanelConfig& config) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    void AskServer();
    void Setup();
    void ShowTimeLeft(std::int64_t end);
    void ShowOwnRow();
    void SetupRow(BossEventRankingSlot& row, int index);
    /// Of who has struck first while the ranking is open.
    void LearnProfile(BossEventRankingSlot& row);

    engine::Ref<framework::ScrollRectEx> _scroll;
    engine::Ref<framework::RecycledSlots> _slots;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _hasFighters;
    /// The player's own row stays in sight.
    engine::Ref<BossEventRankingSlot> _ownRow;
    engine::Ref<framework::MultiSwitch> _hasOwnRow;
    /// The boss can still be fought.
    engine::Ref<framework::MultiSwitch> _isOn;
    engine::Ref<WaitingSign> _waiting;

    std::int64_t _battleId = 0;
    /// Until then it says nothing of them.
    bool _areFightersTold = false;
    game::model::BattleActionsBase::FighterList _fighters;
    /// Whose profiles the server has told, or doesn't know. Missing until it has answered for all who fight.
    std::optional<std::set<std::int64_t>> _askedFor;
};

}  // namespace client
