/*
 * Shows one skin in a slot and reports taps to the callback given to `Setup`. A tap doesn't change
 * the switch by itself: the callback has to call `ChangeSelectedState`.
 */
#include "client/shop/ChestFeaturedItem.h"

#include "engine/core/Node.h"
#include "game/model/Skins.h"

namespace client {

void ChestFeaturedItem::Describe(engine::Descriptor<ChestFeaturedItem>& d) {
    d.RequiredFields<&ChestFeaturedItem::_selected, &ChestFeaturedItem::_slot>();
    d.Methods<&ChestFeaturedItem::Select>();
}

void ChestFeaturedItem::Setup(const std::shared_ptr<const game::model::StaticSkin>& skin, bool isSelected,
                              std::function<void(ChestFeaturedItem&)> onSelected) {
    // For a null skin the slot is still set up, with id 0, before the node is hidden.
    _skinId = skin ? ValueOf(skin->id) : 0;
    _onSelected = std::move(onSelected);
    const game::model::SkinItemConfig item(_skinId, 1);
    _slot->Setup(&item);
    ChangeSelectedState(isSelected);
    Owner().SetActive(skin != nullptr);
}

void ChestFeaturedItem::Select() {
    if (_onSelected) _onSelected(*this);
}

}  // namespace client
