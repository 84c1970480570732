#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/data/JsonReader.h"
#include "framework/core/IEventData.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// A string that may be missing, which isn't the same as an empty one.
using Text = std::optional<std::string>;

/// Base of every object that holds data from the server. Each reply is read into a new tree, whose nodes are
/// then merged into the live tree. Live nodes keep their identity, except for the elements of an `Array`;
/// nodes that the live tree lacks are moved over from the new one.
class Bridge : public IEventData {
public:
    /// Something that an update has merged or added: a child node, or a string that was missing before.
    using Updated = std::variant<std::shared_ptr<Bridge>, std::string>;

    /// Merges a node of the same class into this one. Returns false if the node was refused, which leaves the
    /// data unchanged. Containers remove the nodes that are marked as deleted, unless `keepDeleted` is set.
    bool Update(const Bridge& other, bool keepDeleted = false);
    /// Clears this node and all nodes below it. Fields keep their nodes, while lists and maps become empty.
    virtual void Clear() = 0;

    /// The nodes that the latest update merged or added, and the strings that were missing before it. Empty
    /// unless the class calls `UseLastUpdatedFields`.
    const std::vector<Updated>& GetLastUpdated() const;
    /// For the root, the number of updates so far. For its children, the number of the latest update that
    /// contained them. Deeper nodes may have an older number.
    std::int32_t UpdateNumber() const { return _updateNumber; }
    /// Whether this node is marked as deleted, so that containers have to remove it.
    virtual bool IsDeleted() const { return false; }
    /// Removes the nodes marked as deleted from this node, if it is a container, and from all containers
    /// below it. Called for nodes that are moved into the live tree without being merged.
    virtual void DropDeleted() {}

    /// Reads the next JSON value into this node. With `isNew`, children that are marked as deleted are kept,
    /// so that merging this node can remove them from the live tree. Returns false if the value is a null
    /// that means "no node".
    virtual bool Read(engine::JsonReader& reader, bool isNew) = 0;
    virtual engine::Json Write() const = 0;

    /// Mutable, so that code with a const node can subscribe.
    mutable WeakEvent<> afterUpdateEvent;

protected:
    Bridge() = default;

    /// Makes the node record its latest updates. Call this in the constructor.
    void UseLastUpdatedFields();
    bool UsesLastUpdatedFields() const { return _lastUpdated != nullptr; }
    void AddToLastUpdated(Updated updated);
    void SetUpdateNumber(std::int32_t number) { _updateNumber = number; }

    virtual void BeforeUpdate() {}
    /// Called after each successful update of this node. Leaves and containers are also updated when they are
    /// read, on the thread that reads the reply.
    virtual void OnUpdate() {}
    virtual bool UpdateInternal(const Bridge& other, bool keepDeleted) = 0;
    virtual void ForgetLastUpdated();

    /// Runs `merge` between `BeforeUpdate` and `OnUpdate`, and then raises `afterUpdateEvent`. If `merge`
    /// returns false, the node hasn't changed: `OnUpdate` and the event are skipped.
    template <class Merge>
    bool UpdateBy(Merge&& merge) {
        if (_lastUpdated) ForgetLastUpdated();
        BeforeUpdate();
        if (!merge()) return false;
        OnUpdate();
        afterUpdateEvent.Raise();
        return true;
    }

    template <class T>
    const T* As(const Bridge& other) const {
        return typeid(*this) == typeid(other) ? static_cast<const T*>(&other)
                                              : dynamic_cast<const T*>(&other);
    }

private:
    friend class PlainNode;

    std::unique_ptr<std::vector<Updated>> _lastUpdated;
    std::int32_t _updateNumber = 0;
};

}  // namespace framework
