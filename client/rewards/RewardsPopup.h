#pragma once

#include "client/core/HomePopup.h"
#include "client/core/PanelConfigs.h"
#include "client/rewards/RewardsGrid.h"
#include "engine/canvas/Label.h"

namespace client {

/// Shows rewards that the player has received. Until the popup closes, the top bar holds back the energy,
/// experience and gems among them. Then they fly there.
class RewardsPopup final : public HomePopup<RewardsPopupConfig> {
public:
    static void Describe(engine::Descriptor<RewardsPopup>& d);

    PanelType Type() const override { return PanelType::RewardsPopup; }

    void Close() override;

private:
    void Setup(const RewardsPopupConfig& config) override;
    void OnDisable() override;

    engine::Ref<RewardsGrid> _rewards;
    engine::Ref<engine::Label> _label;

    HeldValues _held;
};

}  // namespace client
