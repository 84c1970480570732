#pragma once

#include <ranges>

#include "engine/data/Template.h"
#include "framework/ui/SlotsInternal.h"

namespace framework {

/// Shows a list as copies of one template, arranged by the layout of their parent:
///
///     _members->RebuildSlots<MemberSlot>(members, [](MemberSlot& slot, const auto& member) { ... });
class Slots : public engine::Component {
public:
    static void Describe(engine::Descriptor<Slots>& d);

    /// Reuses existing slots: creates only the missing ones and destroys only the surplus ones. An empty
    /// `setupSlot` removes all slots.
    template <std::derived_from<engine::Component> T>
    void RebuildSlots(int count, const SlotsInternal::Setup<T>& setupSlot) {
        _internal.RebuildSlots<T>(count, setupSlot, _slotTemplate ? &_slotTemplate->Root() : nullptr,
                                  _parent.Get());
    }
    /// `setupSlot` gets the slot and its element.
    template <std::derived_from<engine::Component> T, std::ranges::random_access_range TElements>
    void RebuildSlots(const TElements& elements, const auto& setupSlot) {
        const auto setup = [&](T& slot, int i) { setupSlot(slot, std::ranges::begin(elements)[i]); };
        RebuildSlots<T>(static_cast<int>(std::ranges::ssize(elements)), setup);
    }
    template <std::derived_from<engine::Component> T>
    void ExecuteOnEach(const std::function<void(T& slot)>& action) const {
        _internal.ExecuteOnEach<T>(action);
    }

private:
    engine::Ref<engine::Node> _parent;
    engine::TemplatePtr _slotTemplate;
    SlotsInternal _internal;
};

}  // namespace framework

// Many screens have fields of this type, so the code for them is compiled only once, in Slots.cpp.
extern template class engine::FieldOf<engine::Ref<framework::Slots>>;
extern template class engine::detail::MemberField<engine::Ref<framework::Slots>>;
