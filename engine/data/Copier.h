#pragma once

#include <concepts>

#include "engine/core/Object.h"
#include "engine/core/Ref.h"

namespace engine {

/// Knows, while a tree is copied, which object has become which.
class Copier {
public:
    /// The copy of what `original` refers to, or the same object when that is no part of the copied tree.
    template <class T>
    Ref<T> CopyOf(const Ref<T>& original) const {
        T* const object = original.Get();
        if (!object) return {};
        if constexpr (std::derived_from<T, Object>) {
            Object* const copy = Find(*object);
            return copy ? static_cast<T*>(copy) : object;
        } else {
            Object* const copy = Find(dynamic_cast<const Object&>(*object));
            return copy ? dynamic_cast<T*>(copy) : object;
        }
    }

protected:
    ~Copier() = default;

private:
    /// Null when the object isn't copied.
    virtual Object* Find(const Object& original) const = 0;
};

}  // namespace engine
