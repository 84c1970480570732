#pragma once

#include "client/rewards/ItemBase.h"

namespace client {

/// Shows an item of any kind. It has a separate component for each kind.
class ItemSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ItemSlot>& d);

    /// Shows an empty slot if `item` is null.
    void Setup(const game::model::ItemConfig* item);

    /// Returns the first extension of type `T`, or null if there is none.
    template <class T>
    T* GetExtension() const {
        for (const auto& extension : _itemExtensions)
            if (auto* const found = dynamic_cast<T*>(extension.Get())) return found;
        return nullptr;
    }

private:
    std::vector<engine::Ref<ItemBase>> _items;
    std::vector<engine::Ref<ItemExtension>> _itemExtensions;
};

}  // namespace client
