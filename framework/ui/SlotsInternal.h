#pragma once

#include <concepts>
#include <functional>
#include <vector>

#include "engine/core/Node.h"

namespace framework {

/// The common part of `Slots`, `ScrolledSlots` and `RecycledSlots`. Slots are copies of one template, each
/// with a component that shows an element. Existing slots are reused and set up again; only missing ones are
/// created and surplus ones destroyed.
class SlotsInternal {
public:
    template <class T>
    using Setup = std::function<void(T& slot, int index)>;

    /// Slots that couldn't be created are left out. The slots after them have a lower index here than their
    /// elements have.
    const std::vector<engine::Ref<engine::Component>>& Slots() const { return _slots; }

    /// Sets up each slot, then activates it. An empty `setupSlot` removes all slots.
    template <std::derived_from<engine::Component> T>
    void RebuildSlots(int count, const Setup<T>& setupSlot, const engine::Node* slotTemplate,
                      engine::Node* parent) {
        if (!setupSlot) return Clear();
        for (int i = 0; i < count; ++i) {
            T* const slot = GetOrCreate<T>(i, slotTemplate, parent);
            if (!slot) continue;
            setupSlot(*slot, i);
            slot->Owner().SetActive(true);
        }
        Shrink(count);
    }

    /// Null if the slot can't be created, which is logged, or if it has been destroyed or has another type.
    template <std::derived_from<engine::Component> T>
    T* GetOrCreate(int index, const engine::Node* slotTemplate, engine::Node* parent) {
        if (static_cast<std::size_t>(index) < _slots.size())
            return dynamic_cast<T*>(_slots[static_cast<std::size_t>(index)].Get());
        engine::Node* const copy = CreateCopy(slotTemplate, parent, typeid(T));
        if (!copy) return nullptr;
        T* const slot = copy->Get<T>();
        if (slot) {
            _slots.emplace_back(slot);
        } else {
            Reject(*copy, parent, typeid(T));
        }
        return slot;
    }

    /// Skips slots of other types.
    template <std::derived_from<engine::Component> T>
    void ExecuteOnEach(const std::function<void(T& slot)>& action) const {
        if (!action) return;
        for (const engine::Ref<engine::Component>& slot : std::vector(_slots))
            if (auto* const typed = dynamic_cast<T*>(slot.Get())) action(*typed);
    }

private:
    static engine::Node* CreateCopy(const engine::Node* slotTemplate, engine::Node* parent,
                                    const std::type_info& type);
    static void Reject(engine::Node& copy, const engine::Node* parent, const std::type_info& type);
    void Clear();
    void Shrink(int count);

    std::vector<engine::Ref<engine::Component>> _slots;
};

}  // namespace framework
