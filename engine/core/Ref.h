#pragma once

#include <concepts>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

#include "engine/core/CallStack.h"
#include "engine/core/Object.h"

namespace engine {

/// Thrown when code uses the object of an empty Ref. The engine logs the exception, and the frame continues.
class MissingObject : public std::logic_error {
public:
    explicit MissingObject(const std::type_info& type)
        : std::logic_error("a missing or destroyed " + TypeName(type) + " was used"),
          _stack(CallStack::Capture()) {}

    /// The calls that led to the use of the empty Ref.
    const CallStack& Stack() const { return _stack; }

private:
    CallStack _stack;
};

/// Refers to a scene object without owning it, and becomes empty as soon as the object is destroyed. T may
/// also be an interface that components implement. A Ref can be copied and tested on any thread, but its
/// object must only be used on the main thread.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}

    template <class U>
    requires std::convertible_to<U*, T*> Ref(U* object) : _object(object) {
        if (!object) return;
        if constexpr (std::derived_from<U, Object>) {
            Remember(*object);
        } else {
            const Object* base = dynamic_cast<const Object*>(object);
            if (!base) throw std::logic_error(TypeName(typeid(*object)) + " is not a scene object");
            Remember(*base);
        }
    }

    template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other)
        : _object(other._object), _life(other._life), _generation(other._generation) {}

    /// Null if the object is missing or destroyed.
    T* Get() const { return *this ? _object : nullptr; }
    explicit operator bool() const { return _life && _life->IsAt(_generation); }

    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) throw MissingObject(typeid(T));
        return *_object;
    }

    /// Two Refs are equal if both are empty or both refer to the same object.
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }

    /// Whether both were made from the same object, even if it has been destroyed since.
    template <class U>
    bool IsSameAs(const Ref<U>& other) const {
        return _life == other._life && _generation == other._generation;
    }

private:
    template <class U>
    friend class Ref;

    void Remember(const Object& object) {
        _life = object._life;
        _generation = object._generation;
    }

    T* _object = nullptr;
    const Object::Life* _life = nullptr;
    std::uint32_t _generation = 0;
};

}  // namespace engine
