/*
 * Hands an item to the extensions of its component, skipping references that aren't set.
 */
#include "client/rewards/ItemBase.h"

namespace client {

void ItemBase::Describe(engine::Descriptor<ItemBase>& d) {
    d.Fields<&ItemBase::_itemExtensions>();
}

void ItemBase::SetupExtensions(const game::model::ItemConfig* item) {
    for (const auto& extension : _itemExtensions)
        if (extension) extension->Setup(item);
}

}  // namespace client
