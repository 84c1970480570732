#pragma once

#include <functional>

#include "client/rewards/SkinSlot.h"

namespace game::model {
class StaticSkin;
}

namespace client {

/// One of the best items that a chest may contain. A tap puts it on the hero beside it, or takes it off
/// again.
class ChestFeaturedItem final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChestFeaturedItem>& d);

    /// Hidden if `skin` is null.
    void Setup(const std::shared_ptr<const game::model::StaticSkin>& skin, bool isSelected,
               std::function<void(ChestFeaturedItem&)> onSelected);
    void ChangeSelectedState(bool isSelected) { _selected->SetState(isSelected); }
    void Select();

    std::uint64_t SkinId() const { return _skinId; }

private:
    /// On while the item is selected for the hero.
    engine::Ref<framework::MultiSwitch> _selected;
    engine::Ref<SkinSlot> _slot;

    /// An id, because the server may send the list of skins again, which empties the former nodes.
    std::uint64_t _skinId = 0;
    std::function<void(ChestFeaturedItem&)> _onSelected;
};

}  // namespace client
