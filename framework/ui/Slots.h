#pragma once

#include <ranges>

#include "engine/data/Template.h"
#include "framework/ui/SlotsInternal.h"

namespace framework {

/// Shows a list as copies of one template, which the layout of their parent arranges:
///
///     _members->RebuildSlots<MemberSlot>(members, [](MemberSlot& slot, const auto& member) { ... });
class Slots : public engine::Component {
public:
    static void Describe(engine::Descriptor<Slots>& d);

    /// Only what differs in number is made or destroyed. Without a setup all slots go.
    template <std::derived_from<engine::Component> T>
    void RebuildSlots(int count, const SlotsInternal::Setup<T>& setupSlot) {
        _internal.RebuildSlots<T>(count, setupSlot, _slotTemplate ? &_slotTemplate->Root() : nullptr,
                                  _parent.Get());
    }
    /// The setup gets the slot and its element.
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

// Most screens have such fields: one source compiles them for all.
extern template class engine::FieldOf<engine::Ref<framework::Slots>>;
extern template class engine::detail::MemberField<engine::Ref<framework::Slots>>;
