#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Node.h"

namespace framework {

/// Keeps copies of one template for reuse, so that they don't have to be created each time.
class IPrefabPool {
public:
    virtual ~IPrefabPool() = default;

    /// The template's instance id. 0 if there is no template; the pool isn't valid then.
    virtual int ID() const = 0;
    virtual const std::string& Name() const = 0;
    virtual bool IsValid() const = 0;

    /// Returns a free copy, or a new one if there is none; null on failure. The caller activates it. If
    /// `parent` is null, the copy stays below the pool's own parent.
    virtual engine::Node* GetOrCreate(engine::Node* parent) = 0;
    /// Deactivates a copy and makes it available again.
    virtual void Return(engine::Node* gameObject) = 0;
    virtual void ReturnAll() = 0;
    /// Destroys all copies, including those handed out.
    virtual void DestroyPool() = 0;

    /// Creates copies until there are `amount` in all, including those handed out.
    virtual void WarmUp(unsigned amount) = 0;
    virtual std::vector<engine::Ref<engine::Node>> GetDispatchedObjects() const = 0;
    /// Destroys free copies until only `value` of them are left.
    virtual void DestroyFreeInstancesToValue(unsigned value) = 0;
    virtual void SetOnDestroyPoolAction(std::function<void()> action) = 0;
};

/// Is notified when a pool is destroyed.
class IPrefabPoolDestroyer {
public:
    virtual ~IPrefabPoolDestroyer() = default;
    virtual void DestroyPool(int id) = 0;
};

}  // namespace framework
