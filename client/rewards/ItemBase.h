#pragma once

#include <vector>

#include "engine/data/Descriptor.h"
#include "game/model/ItemConfigs.h"

namespace client {

/// Adds something to the picture of an item, such as a mark.
class ItemExtension : public engine::Component {
public:
    /// `item` may be null.
    virtual void Setup(const game::model::ItemConfig* item) = 0;
};

/// Base class of components that each show one kind of item.
class ItemBase : public engine::Component {
public:
    static void Describe(engine::Descriptor<ItemBase>& d);

    virtual void Setup(const game::model::ItemConfig* item) = 0;
    /// Whether this component shows items of this kind.
    virtual bool IsValid(const game::model::ItemConfig* item) const = 0;

protected:
    /// Call this at the end of each `Setup`.
    void SetupExtensions(const game::model::ItemConfig* item);

private:
    std::vector<engine::Ref<ItemExtension>> _itemExtensions;
};

}  // namespace client
