/*
 * Turns announced roll results into slot states, amount texts and coin bursts, and releases the
 * values that a result holds back. `OnRollResult` is the entry point: a result goes through
 * `Show`, `Burst` and the release methods, and null goes to `Clear`. For a critical attack,
 * experience and score are not released here but handed to the panel, whose closing leads back to
 * `ShowCritResult`. `Show`, `Clear` and `OnDisable` all stop `_clearing` first, so at most one
 * delayed clearing is pending.
 */
#include "client/battle/RewardsPresenter.h"

#include <algorithm>

#include "client/battle/CritAttackConfig.h"
#include "client/core/BattleLookup.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "engine/core/Engine.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "game/model/BattleLog.h"
#include "game/model/BattleMove.h"
#include "game/model/Rewards.h"
#include "game/model/Root.h"

namespace client {

using framework::MakeConfig;
using game::model::RollSlotType;
using game::model::Root;

namespace {

/// How long a result stays visible at least, even if the player rolls again at once.
constexpr double LEAST_SECONDS = 0.5;

/// Shows the burst for this number of coins. Resets the switch first, so that the same number works twice in
/// a row.
void Burst(framework::MultiSwitch& coins, std::int64_t count) {
    // Zero leaves the switch as it is, even if an earlier burst is still set. Two coins give the
    // states 0 and then 2.
    if (count == 0) return;
    coins.SetState(0);
    coins.SetState(static_cast<int>(count));
}

PanelType CritPanelFor(std::int64_t battleId) {
    // A battle that can't be found gets the ordinary panel.
    const auto battle = FindBattle(battleId);
    return battle && battle->IsBossEvent() ? PanelType::BossEventCritAttack : PanelType::CritAttack;
}

}  // namespace

void RewardsPresenter::Describe(engine::Descriptor<RewardsPresenter>& d) {
    using Presenter = RewardsPresenter;
    d.RequiredFields<&Presenter::_slots, &Presenter::_amounts, &Presenter::_animationStartPosition,
                     &Presenter::_smallCoins, &Presenter::_bigCoins>();
    d.Methods<&Presenter::OnRollResult>();
}

void RewardsPresenter::OnRollResult(const RollResultEventData* result) {
    if (auto* const log = framework::Services::Log()) log->Info("presenting events");
    if (!IsActiveAndEnabled()) return;
    if (!result) return Clear();
    Show(result->rewardType, result->value);
    Burst(*_smallCoins, std::ranges::count(result->slots, RollSlotType::Xp));
    Burst(*_bigCoins, std::ranges::count(result->slots, RollSlotType::BigXp));
    // Runs at both announcements of a critical attack. `ReleaseRest` runs at neither, because the
    // panel receives `held` for that.
    ReleaseEnergyAndShields(*result);
    if (result->rewardType != RollSlotType::Crit) return ReleaseRest(*result);
    // The first announcement only sets the flag, and the second finds it set. Without a battle id
    // no panel can open, and the flag stays set.
    if (_showCritPanel && result->battleId)
        ShowCritPanel(*result);
    else
        _showCritPanel = true;
}

void RewardsPresenter::OnEnable() {
    if (auto* const manager = GameServices::GetService<PanelsManager>())
        manager->PanelClosedEvent().Subscribe<&RewardsPresenter::OnPanelClosed>(this);
}

void RewardsPresenter::OnDisable() {
    if (auto* const manager = GameServices::GetService<PanelsManager>())
        manager->PanelClosedEvent().Unsubscribe<&RewardsPresenter::OnPanelClosed>(this);
    // Forgets a first announcement, so that the next critical attack after enabling starts from
    // its first one again.
    _showCritPanel = false;
    StopRoutine(_clearing);
    _slots->SetState(RollSlotType::None);
    _smallCoins->SetState(0);
    _bigCoins->SetState(0);
}

void RewardsPresenter::OnPanelClosed(const framework::GamePanel<PanelType, GamePanelSettings>& panel) {
    // Sets the switch directly instead of calling `Show`, so the amounts, `_shownSince` and a
    // pending clearing stay as they are. A result that has replaced the gift meanwhile isn't
    // touched.
    if (panel.Type() == PanelType::GiftSend && _slots->State() == static_cast<int>(RollSlotType::Gift))
        _slots->SetState(RollSlotType::None);
}

void RewardsPresenter::Show(RollSlotType type, std::int64_t amount) {
    // A clearing that was scheduled for the previous result would otherwise wipe out this one.
    StopRoutine(_clearing);
    _shownSince = GetEngine().GetClock().Time();
    _slots->SetState(type);
    for (const auto& label : _amounts) label->SetText(amount);
}

void RewardsPresenter::Clear() {
    // A result shown at 10.0 and cleared at 10.2 has 0.3 seconds left. From 10.5 on, it is cleared
    // at once.
    const double remaining = _shownSince + LEAST_SECONDS - GetEngine().GetClock().Time();
    const auto clear = [this] { Show(RollSlotType::None, 0); };
    StopRoutine(_clearing);
    auto* const runner = GameServices::CoroutineRunner();
    // Without a runner nothing can be scheduled, so the result disappears immediately, even before
    // its time is up.
    if (remaining <= 0 || !runner) return clear();
    _clearing = runner->ScheduleWithSeconds(framework::Bind(this, clear), static_cast<float>(remaining));
}

void RewardsPresenter::ShowCritResult(std::int64_t amount) {
    // The panel may close after this component has been disabled. An amount of 0 also stands for a
    // missing `critResult`.
    if (!IsActiveAndEnabled() || amount <= 0) return;
    Show(RollSlotType::Attack, amount);
}

// Requires a `battleId`, which `OnRollResult` has checked.
void RewardsPresenter::ShowCritPanel(const RollResultEventData& result) {
    _showCritPanel = false;
    const PanelType panel = CritPanelFor(*result.battleId);
    // The callback gets its own copy of the score, since it runs when the panel closes and
    // `result` is only a reference.
    const std::int64_t score = result.critResult ? result.critResult->score : 0;
    const auto onClose = framework::Bind(this, [this, score] { ShowCritResult(score); });
    PanelsManager::ShowWhenReady(panel, MakeConfig(CritAttackConfig{.critResult = result.critResult,
                                                                    .wasLevelUp = result.wasLevelUp,
                                                                    .battleId = result.battleId,
                                                                    .lineNo = result.lineNo,
                                                                    .onClose = onClose,
                                                                    .held = result.held}));
}

void RewardsPresenter::ReleaseEnergyAndShields(const RollResultEventData& result) const {
    // The popup for a new level releases the energy and gems.
    if (!result.wasLevelUp)
        result.held.Release({PlayerValue::Energy, PlayerValue::Gems}, *_animationStartPosition);
    result.held.Release({PlayerValue::Shields}, *_animationStartPosition);
}

void RewardsPresenter::ReleaseRest(const RollResultEventData& result) const {
    result.held.Release({PlayerValue::Xp, PlayerValue::Level});
    result.held.Release({PlayerValue::Score}, *_animationStartPosition);
}

}  // namespace client
