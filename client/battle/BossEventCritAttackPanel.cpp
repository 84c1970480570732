/*
 * Presents a critical attack on a boss whose outcome is known before the player picks a spot.
 * `Attack` reveals a weak spot that fits the outcome and starts the animation, and the clip later
 * calls `PerformingAttack`, which makes the boss flinch if the attack succeeded. The boss itself
 * comes from a bundle that `Setup` starts to load.
 */
#include "client/battle/BossEventCritAttackPanel.h"

#include <random>

#include "client/core/BattleLookup.h"

namespace client {

void BossEventCritAttackPanel::Describe(engine::Descriptor<BossEventCritAttackPanel>& d) {
    using Panel = BossEventCritAttackPanel;
    d.Base<CritAttackPanelBase>();
    d.RequiredFields<&Panel::_specialRewards, &Panel::_locationLoader>();
    // `Attack` is missing here because the base class registers it; being virtual, it still
    // reaches the override below.
    d.Methods<&Panel::PerformingAttack>();
}

void BossEventCritAttackPanel::Setup(const CritAttackConfig& config) {
    CritAttackPanelBase::Setup(config);
    const auto battle = FindBattle(config.battleId.value_or(0));
    if (const auto boss = FindBoss(battle.get())) _locationLoader->LoadBundleAsync(boss);
}

void BossEventCritAttackPanel::Attack(std::int32_t index) {
    if (IsPerformingAttack()) return;
    const std::int32_t special = FindSpecialSpot(index);
    // With -1 no index matches, so every switch gets state 0 and no weak spot is revealed.
    for (std::int32_t i = 0; i < std::ssize(_specialRewards); ++i)
        _specialRewards[static_cast<std::size_t>(i)]->SetState(i == special);
    StartAttack(index);
}

void BossEventCritAttackPanel::PerformingAttack() {
    // The bundle loads asynchronously, so the blow may land before there is an instance or a boss.
    // The reaction is then skipped.
    auto* const place = _locationLoader->ItemInstance();
    if (place && place->Boss() && !AttackBlocked()) place->Boss()->GetHit();
}

std::int32_t BossEventCritAttackPanel::FindSpecialSpot(std::int32_t picked) const {
    if (!AttackBlocked()) return picked;
    const auto spots = static_cast<std::int32_t>(_specialRewards.size());
    if (spots < 2) return -1;
    static std::minstd_rand random{std::random_device()()};
    // The offset runs from 1 to `spots - 1`, so the result can't be `picked`. With 3 spots and
    // `picked` 1, offset 1 gives 2 and offset 2 gives (1 + 2) % 3 = 0.
    return (picked + std::uniform_int_distribution<std::int32_t>(1, spots - 1)(random)) % spots;
}

}  // namespace client
