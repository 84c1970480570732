#pragma once

#include "client/battle/CritAttackPanelBase.h"
#include "client/battle/scene/BossEventLocation.h"

namespace client {

/// The panel for a critical attack on a boss. The player picks one of several spots, and one of them is weak.
class BossEventCritAttackPanel final : public CritAttackPanelBase {
public:
    static void Describe(engine::Descriptor<BossEventCritAttackPanel>& d);

    PanelType Type() const override { return PanelType::BossEventCritAttack; }

    void Attack(std::int32_t index) override;
    /// Makes the boss react if the attack succeeds. Called by the panel's clip when the blow lands.
    void PerformingAttack();

private:
    void Setup(const CritAttackConfig& config) override;

    /// Returns which spot is revealed as the weak one: `picked` if the attack succeeds, otherwise another
    /// one, or -1 if there is no other.
    std::int32_t FindSpecialSpot(std::int32_t picked) const;

    /// The switches of the spots that can be picked. State 1 reveals the weak spot.
    std::vector<engine::Ref<framework::MultiSwitch>> _specialRewards;
    engine::Ref<BossEventLocationLoader> _locationLoader;
};

}  // namespace client
