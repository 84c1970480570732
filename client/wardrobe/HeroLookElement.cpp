/*
 * Fills one slot of the editor with an item and passes taps on to the panel. `Setup` stores the
 * item and the callback that `Select` later uses, and it may run again on the same slot with
 * another item. Both end up asking the inventory whether the item is still new.
 */
#include "client/wardrobe/HeroLookElement.h"

#include "client/core/GameServices.h"
#include "engine/core/Node.h"
#include "game/actions/Gameplay.h"
#include "game/model/Skins.h"
#include "game/rules/PlayerInventory.h"

namespace client {

void HeroLookElement::Describe(engine::Descriptor<HeroLookElement>& d) {
    using Slot = HeroLookElement;
    d.RequiredFields<&Slot::_slot, &Slot::_selectedSwitch, &Slot::_isNew, &Slot::_isActive,
                     &Slot::_tutorialTag>();
    d.Methods<&Slot::Select>();
}

void HeroLookElement::Setup(std::shared_ptr<const game::model::StaticSkin> item, bool isSelected,
                            std::function<void()> onSelected, bool isActive) {
    _item = std::move(item);
    _onSelected = std::move(onSelected);
    const game::model::SkinItemConfig config(ItemId(), 1);
    _slot->Setup(&config);
    _selectedSwitch->SetState(isSelected);
    _isActive->SetState(isActive);
    Owner().SetActive(_item != nullptr);
    _tutorialTag->SetupTag("_" + std::to_string(ItemId()));
    RefreshNew();
}

void HeroLookElement::Select() {
    // Has to come before `RefreshNew`, which asks the inventory again and would otherwise leave
    // the mark on.
    if (auto* const game = GameServices::Gameplay()) game->PlayerInventory().MarkSkinAsSeen(ItemId());
    RefreshNew();
    // Copied first, because the call may set up this slot again.
    const auto onSelected = _onSelected;
    if (onSelected) onSelected();
}

std::uint64_t HeroLookElement::ItemId() const {
    // Gives 0 for an empty slot, so `Setup` can run through the same steps before it hides the
    // slot.
    return _item ? ValueOf(_item->id) : 0;
}

void HeroLookElement::RefreshNew() {
    const auto* const game = GameServices::Gameplay();
    _isNew->SetState(game && game->PlayerInventory().IsItNewSkin(ItemId()));
}

}  // namespace client
