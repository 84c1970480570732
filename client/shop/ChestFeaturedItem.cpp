#include "client/shop/ChestFeaturedItem.h"

#include "engine/core/Node.h"
#include "game/model/Skins.h"

namespace client {

void ChestFeaturedItem::Describe(engine::Descriptor<ChestFeaturedItem>& d) {
    d.RequiredFields<&ChestFeaturedItem::_selected, &ChestFeaturedItem::_slot>();
    d.Methods<&ChestFeaturedItem::Select>();
}

void ChestFeaturedItem::Setup(std::shared_ptr<const game::model::StaticSkin> skin, bool isSelected,
                              std::function<void(ChestFeaturedItem&)> onSelected) {
    _skin = std::move(skin);
    _onSelected = std::move(onSelected);
    const game::model::SkinItemConfig item(_skin ? ValueOf(_skin->id) : 0, 1);
    _slot->Setup(&item);
    ChangeSelectedState(isSelected);
    Owner().SetActive(_skin != nullptr);
}

void ChestFeaturedItem::Select() {
    if (_onSelected) _onSelected(*this);
}

}  // namespace client
