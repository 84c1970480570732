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

/// A text that may be missing, which is something else than an empty one.
using Text = std::optional<std::string>;

/// Base of every object that the server feeds. Replies are read into fresh trees, whose nodes are then merged
/// into the live ones: those keep their identity, and what was missing moves over as it is.
class Bridge : public IEventData {
public:
    /// A child, or a text that had been missing.
    using Updated = std::variant<std::shared_ptr<Bridge>, std::string>;

    /// Merges a node of the same class. False when it was refused and nothing has changed. Containers drop
    /// what is marked as deleted, unless `keepDeleted`.
    bool Update(const Bridge& other, bool keepDeleted = false);
    /// Empties the node in place; children stay attached.
    virtual void Clear() = 0;

    /// What the latest update merged or added, where the class keeps that.
    const std::vector<Updated>& GetLastUpdated() const;
    /// The root's merge in which its child last changed; further down it lags behind.
    std::int32_t UpdateNumber() const { return _updateNumber; }
    /// Whether the container that this node comes to has to drop it.
    virtual bool IsDeleted() const { return false; }
    /// Removes from all containers below what is marked as deleted, for a node that moves over as it is.
    virtual void DropDeleted() {}

    /// Takes the next value. A new node keeps what is marked as deleted. False for a null that stands for no
    /// node at all.
    virtual bool Read(engine::JsonReader& reader, bool isNew) = 0;
    virtual engine::Json Write() const = 0;

    /// Mutable so that a const node can be subscribed to.
    mutable WeakEvent<> afterUpdateEvent;

protected:
    Bridge() = default;

    /// For constructors.
    void UseLastUpdatedFields();
    bool UsesLastUpdatedFields() const { return _lastUpdated != nullptr; }
    void AddToLastUpdated(Updated updated);
    void SetUpdateNumber(std::int32_t number) { _updateNumber = number; }

    virtual void BeforeUpdate() {}
    /// After each merge into this node. Leaves and containers are told also when they are read, on the
    /// reading thread.
    virtual void OnUpdate() {}
    virtual bool UpdateInternal(const Bridge& other, bool keepDeleted) = 0;
    virtual void ForgetLastUpdated();

    /// Surrounds whatever changes the node with its hooks.
    template <class Merge>
    bool UpdateBy(Merge&& merge) {
        if (_lastUpdated) ForgetLastUpdated();
        BeforeUpdate();
        if (!merge()) return false;
        OnUpdate();
        afterUpdateEvent.Raise();
        return true;
    }

    /// Null when the other one is neither of this class nor of one derived from it.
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
