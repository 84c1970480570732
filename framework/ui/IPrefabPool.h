#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Node.h"

namespace framework {

/// Keeps copies of one template, so that they are made once and shown again and again.
class IPrefabPool {
public:
    virtual ~IPrefabPool() = default;

    /// The template's instance id; 0 when there is none, and then the pool is not valid.
    virtual int ID() const = 0;
    virtual const std::string& Name() const = 0;
    virtual bool IsValid() const = 0;

    /// Null on failure. The caller activates it. Without a parent it stays where the pool keeps it.
    virtual engine::Node* GetOrCreate(engine::Node* parent) = 0;
    /// Deactivates it.
    virtual void Return(engine::Node* gameObject) = 0;
    virtual void ReturnAll() = 0;
    /// Ends all copies, those handed out included.
    virtual void DestroyPool() = 0;

    /// Makes sure that there are so many copies, those handed out included.
    virtual void WarmUp(unsigned amount) = 0;
    virtual std::vector<engine::Ref<engine::Node>> GetDispatchedObjects() const = 0;
    /// Destroys waiting copies until so many are left.
    virtual void DestroyFreeInstancesToValue(unsigned value) = 0;
    virtual void SetOnDestroyPoolAction(std::function<void()> action) = 0;
};

/// Is told of pools that end.
class IPrefabPoolDestroyer {
public:
    virtual ~IPrefabPoolDestroyer() = default;
    virtual void DestroyPool(int id) = 0;
};

}  // namespace framework
