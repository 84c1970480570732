#pragma once

#include <concepts>

#include "engine/core/Object.h"
#include "engine/core/Ref.h"

namespace engine {

/// Finds the copies of objects while a tree is being copied.
class Copier {
public:
    /// Returns the copy of the object that `original` refers to, or that object itself if it isn't part of
    /// the copied tree.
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
    /// Null if the object isn't part of the copied tree.
    virtual Object* Find(const Object& original) const = 0;
};

}  // namespace engine
