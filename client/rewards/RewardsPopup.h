#pragma once

#include "client/core/HomePopup.h"
#include "client/core/PanelConfigs.h"
#include "engine/canvas/GridGroup.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "framework/ui/Slots.h"

namespace client {

/// Hands over what the player has received. The top bar holds it back until the popup closes; then it flies
/// there.
class RewardsPopup final : public HomePopup<RewardsPopupConfig> {
public:
    static void Describe(engine::Descriptor<RewardsPopup>& d);

    PanelType Type() const override { return PanelType::RewardsPopup; }

    void Close() override;

private:
    void Setup(const RewardsPopupConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    void ShowRewards(const game::model::ItemConfigs& rewards);
    engine::Routine HandOut();

    engine::Ref<framework::Slots> _rewards;
    engine::Ref<engine::GridGroup> _grid;
    /// Is as high as the rewards need, up to a limit; then they scroll.
    engine::Ref<engine::LayoutElement> _view;
    float _maxHeight = 0;
    engine::Ref<engine::Label> _label;

    HeldValues _held;
};

}  // namespace client
