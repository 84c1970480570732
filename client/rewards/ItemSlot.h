#pragma once

#include "client/rewards/ItemBase.h"

namespace client {

/// Shows an item of any kind: it has a view for each.
class ItemSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ItemSlot>& d);

    /// Without an item nothing shows.
    void Setup(const game::model::ItemConfig* item);

    /// The first of this type. Null when there is none.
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
