#pragma once

#include <cmath>
#include <concepts>

#include "engine/core/Math.h"

namespace engine {

/// The value at this share of the way from one to the other, and beyond them for shares below 0 and above 1.
/// Whole numbers are rounded.
template <class T>
T Mix(const T& from, const T& to, float share) {
    // The sum below may miss the end by a hair.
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
