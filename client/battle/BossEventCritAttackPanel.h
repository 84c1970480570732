#pragma once

#include "client/battle/CritAttackPanelBase.h"
#include "client/battle/scene/BossEventLocation.h"

namespace client {

/// A critical attack on a boss, who has one weak spot among several.
class BossEventCritAttackPanel final : public CritAttackPanelBase {
public:
    static void Describe(engine::Descriptor<BossEventCritAttackPanel>& d);

    PanelType Type() const override { return PanelType::BossEventCritAttack; }

    void Attack(std::int32_t index) override;
    /// The blow lands.
    void PerformingAttack();

private:
    void Setup(const CritAttackConfig& config) override;

    /// Where the reward turns out to be, if anywhere.
    std::int32_t FindSpecialSpot(std::int32_t picked) const;

    /// One for each spot that can be picked.
    std::vector<engine::Ref<framework::MultiSwitch>> _specialRewards;
    engine::Ref<BossEventLocationLoader> _locationLoader;
};

}  // namespace client
