#pragma once

#include <cmath>
#include <concepts>

#include "engine/core/Math.h"

namespace engine {

/// Interpolates from `from` to `to`. A `share` below 0 or above 1 continues beyond them. Integers are
/// rounded.
template <class T>
T Mix(const T& from, const T& to, float share) {
    // The formula below can miss the end value slightly because of rounding errors.
    if (share == 1) return to;
    if constexpr (std::integral<T>) {
        return from +
               static_cast<T>(std::llround((static_cast<double>(to) - static_cast<double>(from)) * share));
    } else if constexpr (std::same_as<T, Color>) {
        return Color::Lerp(from, to, share);
    } else {
        return from + (to - from) * share;
    }
}

}  // namespace engine
