#pragma once

#include <concepts>
#include <cstdint>

namespace framework::BitwiseUtils {

template <class T>
concept FlagWord = std::same_as<T, std::int32_t> || std::same_as<T, std::uint32_t>;

/// Returns a mask for one bit. Bit 0 is the lowest; the index wraps around at 32.
constexpr std::uint32_t Mask(int index) {
    return 1u << (static_cast<unsigned>(index) % 32);
}

template <FlagWord T>
constexpr bool GetBit(T value, int index) {
    return (static_cast<std::uint32_t>(value) & Mask(index)) != 0;
}

template <FlagWord T>
constexpr T SetBit(T value, int index, bool set) {
    const auto bits = static_cast<std::uint32_t>(value);
    return static_cast<T>(set ? bits | Mask(index) : bits & ~Mask(index));
}

/// Returns the number of flags in a word.
constexpr int MaxBits(std::int32_t) {
    return 32;
}

}  // namespace framework::BitwiseUtils
