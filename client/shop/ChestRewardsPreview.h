/*
 * Shows the contents of one chest in four scrolled lists and the chances of its rarities in a
 * tooltip. Setup fills everything from the config, and the two tooltip methods only change the
 * tooltip's state, so they can be called in any order and repeatedly.
 */
#pragma once

#include "client/core/GamePanel.h"
#include "client/core/ShopPanelConfigs.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Everything that a chest may contain, and the chances for each rarity.
class ChestRewardsPreview final : public PanelWith<ChestRewardsPreviewConfig> {
public:
    static void Describe(engine::Descriptor<ChestRewardsPreview>& d);

    PanelType Type() const override { return PanelType::ChestRewardsPreview; }

    void OpenTooltip() { _chancesTooltip->SetState(1); }
    void CloseTooltip() { _chancesTooltip->SetState(0); }

private:
    void Setup(const ChestRewardsPreviewConfig& config) override;

    engine::Ref<framework::ScrolledSlots> _energySlots;
    engine::Ref<framework::ScrolledSlots> _gemSlots;
    engine::Ref<framework::ScrolledSlots> _xpSlots;
    engine::Ref<framework::ScrolledSlots> _skinSlots;
    engine::Ref<framework::MultiSwitch> _chancesTooltip;
    // A chance label is written only if its chance is above 0. Otherwise it keeps its former text
    // and its switch is off, so change the two together.
    engine::Ref<framework::TextSetter> _commonChance;
    engine::Ref<framework::TextSetter> _uncommonChance;
    engine::Ref<framework::TextSetter> _rareChance;
    engine::Ref<framework::TextSetter> _artifactChance;
    /// On if the chest may contain items of this rarity.
    engine::Ref<framework::MultiSwitch> _commonSwitch;
    engine::Ref<framework::MultiSwitch> _uncommonSwitch;
    engine::Ref<framework::MultiSwitch> _rareSwitch;
    engine::Ref<framework::MultiSwitch> _artifactSwitch;
};

}  // namespace client
