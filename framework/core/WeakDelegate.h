#pragma once

#include <concepts>
#include <memory>
#include <variant>

#include "engine/core/Ref.h"
#include "framework/core/WeakTarget.h"

namespace framework {

/// A method together with its object, which isn't kept alive, or a free function. Two delegates are equal if
/// they have the same object and method.
class WeakDelegate {
public:
    /// Whether the delegate can still be called. Always true for a free function; false for a scene object
    /// once it is destroyed, even if it is still in memory.
    bool IsAlive() const {
        if (_isHeld && _holder.expired()) return false;
        if (const auto* object = std::get_if<SceneObject>(&_owner)) return static_cast<bool>(*object);
        if (const auto* life = std::get_if<Life>(&_owner)) return !life->expired();
        return true;
    }

    bool operator==(const WeakDelegate& other) const;

protected:
    using Call = void (*)(void* target, const void* arg);

    WeakDelegate(const void* method, Call call) : _method(method), _call(call) {}

    template <class T>
    WeakDelegate(T* target, const void* method, Call call) : _target(target), _method(method), _call(call) {
        if constexpr (std::derived_from<T, engine::Object>) {
            _owner = SceneObject(target);
        } else {
            static_assert(std::derived_from<T, WeakTarget>,
                          "a handler's object must be a scene object or derive from WeakTarget");
            _owner = target ? Life(static_cast<const WeakTarget*>(target)->_life) : Life();
            if constexpr (requires { target->weak_from_this(); }) {
                if (target) _holder = target->weak_from_this();
                _isHeld = !_holder.expired();
            }
        }
    }

private:
    friend class WeakDelegates;

    using SceneObject = engine::Ref<engine::Object>;
    using Life = std::weak_ptr<const void>;

    /// Returns false if the object no longer exists. An object that has `std::enable_shared_from_this` and is
    /// owned by a shared pointer is kept alive during the call.
    bool TryCall(const void* arg) const;

    void* _target = nullptr;
    std::variant<std::monostate, SceneObject, Life> _owner;
    std::weak_ptr<const void> _holder;
    bool _isHeld = false;
    const void* _method;
    Call _call;
};

}  // namespace framework
