/*
 * Fills the panel that lists a chest's possible rewards by kind and shows the chance of each
 * rarity. Setup closes the tooltip, then sends each reward list through SetupItems and each chance
 * through SetupChance, which also hide whatever has no data. A config without a chest takes the
 * same path with a default StaticChest.
 */
#include "client/shop/ChestRewardsPreview.h"

#include "client/rewards/ItemSlot.h"
#include "game/model/Chests.h"

namespace client {

using namespace game::model;

namespace {

template <class TValue>
using List = std::shared_ptr<framework::Array<TValue>>;

/// Fills one of the panel's lists, and hides the list if it is empty.
template <class TItem, class... TArgs>
void SetupItems(framework::ScrolledSlots& slots, const List<std::uint64_t>& list, TArgs... args) {
    // A null list counts as empty, so the slots are still rebuilt and the list is hidden.
    const auto values = list ? list->Value() : std::vector<std::uint64_t>();
    slots.RebuildSlots<ItemSlot>(values, [&](ItemSlot& slot, std::uint64_t value) {
        // The item lives only until the lambda returns, so a slot must not keep the pointer that
        // it gets here.
        const TItem item(value, args...);
        slot.Setup(&item);
    });
    slots.Owner().SetActive(!values.empty());
}

void SetupChance(const List<float>& chances, std::size_t index, framework::TextSetter& label,
                 framework::MultiSwitch& isShown) {
    // A null or short list gives 0: with three chances, index 3 is out of range and its switch
    // goes off.
    const float chance = chances && index < chances->Value().size() ? chances->Value()[index] : 0;
    if (chance > 0) label.SetText(chance);
    isShown.SetState(chance > 0);
}

}  // namespace

void ChestRewardsPreview::Describe(engine::Descriptor<ChestRewardsPreview>& d) {
    using Panel = ChestRewardsPreview;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_energySlots, &Panel::_gemSlots, &Panel::_xpSlots, &Panel::_skinSlots,
                     &Panel::_chancesTooltip, &Panel::_commonChance, &Panel::_uncommonChance,
                     &Panel::_rareChance, &Panel::_artifactChance, &Panel::_commonSwitch,
                     &Panel::_uncommonSwitch, &Panel::_rareSwitch, &Panel::_artifactSwitch>();
    d.Methods<&Panel::OpenTooltip, &Panel::CloseTooltip>();
}

void ChestRewardsPreview::Setup(const ChestRewardsPreviewConfig& config) {
    CloseTooltip();
    // Declared outside the conditional because `chest` may refer to it until the end of Setup.
    const StaticChest nothing;
    const StaticChest& chest = config.chest ? *config.chest : nothing;
    SetupItems<SkinItemConfig>(*_skinSlots, chest.skinRewards, 1);
    SetupItems<GemItemConfig>(*_gemSlots, chest.gemRewards);
    SetupItems<XpItemConfig>(*_xpSlots, chest.xpRewards);
    SetupItems<EnergyItemConfig>(*_energySlots, chest.energyRewards);
    SetupChance(chest.chances, 0, *_commonChance, *_commonSwitch);
    SetupChance(chest.chances, 1, *_uncommonChance, *_uncommonSwitch);
    SetupChance(chest.chances, 2, *_rareChance, *_rareSwitch);
    SetupChance(chest.chances, 3, *_artifactChance, *_artifactSwitch);
}

}  // namespace client
