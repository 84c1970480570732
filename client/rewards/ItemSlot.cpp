/*
 * Offers an item to every view of the slot, then shows the views that accept it and hides the
 * others.
 */
#include "client/rewards/ItemSlot.h"

#include "engine/core/Node.h"

namespace client {

void ItemSlot::Describe(engine::Descriptor<ItemSlot>& d) {
    d.Fields<&ItemSlot::_items, &ItemSlot::_itemExtensions>();
}

void ItemSlot::Setup(const game::model::ItemConfig* item) {
    for (const auto& view : _items) {
        if (!view) continue;
        const bool isValid = view->IsValid(item);
        // Only a view that accepts the item is set up, and this happens before it's shown.
        if (isValid) view->Setup(item);
        view->Owner().SetActive(isValid);
    }
    // Extensions run even for a null item, so that they can clear their marks.
    for (const auto& extension : _itemExtensions)
        if (extension) extension->Setup(item);
}

}  // namespace client
