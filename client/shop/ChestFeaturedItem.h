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
    void Setup(std::shared_ptr<const game::model::StaticSkin> skin, bool isSelected,
               std::function<void(ChestFeaturedItem&)> onSelected);
    void ChangeSelectedState(bool isSelected) { _selected->SetState(isSelected); }
    void Select();

    const std::shared_ptr<const game::model::StaticSkin>& Skin() const { return _skin; }

private:
    /// On while the item is selected for the hero.
    engine::Ref<framework::MultiSwitch> _selected;
    engine::Ref<SkinSlot> _slot;

    std::shared_ptr<const game::model::StaticSkin> _skin;
    std::function<void(ChestFeaturedItem&)> _onSelected;
};

}  // namespace client
