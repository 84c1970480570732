#pragma once

#include <functional>

#include "client/rewards/SkinSlot.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TutorialTag.h"

namespace game::model {
class StaticSkin;
}

namespace client {

/// An item that the hero can wear or ride.
class HeroLookElement final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroLookElement>& d);

    /// Hides the slot if `item` is null. `isActive` marks the mount that the hero rides.
    void Setup(std::shared_ptr<const game::model::StaticSkin> item, bool isSelected,
               std::function<void()> onSelected, bool isActive);
    /// Called when the player taps the item. It no longer counts as new then.
    void Select();

private:
    std::uint64_t ItemId() const;
    void RefreshNew();

    engine::Ref<SkinSlot> _slot;
    engine::Ref<framework::MultiSwitch> _selectedSwitch;
    engine::Ref<framework::MultiSwitch> _isNew;
    engine::Ref<framework::MultiSwitch> _isActive;
    engine::Ref<framework::TutorialTag> _tutorialTag;

    std::shared_ptr<const game::model::StaticSkin> _item;
    std::function<void()> _onSelected;
};

}  // namespace client
