#pragma once

#include <concepts>
#include <functional>
#include <vector>

#include "engine/core/Node.h"

namespace framework {

/// What is common to the lists of slots: copies of one template, each with a component that shows an element.
/// Copies stay and are set up anew; only missing ones are made and surplus ones destroyed.
class SlotsInternal {
public:
    template <class T>
    using Setup = std::function<void(T& slot, int index)>;

    /// A slot whose copy failed is left out. From there on places in the list are lower than the elements'
    /// indexes.
    const std::vector<engine::Ref<engine::Component>>& Slots() const { return _slots; }

    /// Sets each slot up before it is activated. Without a setup all slots go.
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

    /// Null, with a message, when there is none and none can be made.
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

    /// Slots of another type are left out.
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
