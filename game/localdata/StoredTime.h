#pragma once

#include <cstdint>

namespace game {

/// A time that the device has kept, or 0 when it lies ahead of the latest that it can be: then the server's
/// clock was wrong when it was stored. What is ahead by less than an hour may stay, for clocks differ a
/// little.
constexpr std::int64_t BelievableTime(std::int64_t stored, std::int64_t latest) {
    constexpr std::int64_t HOUR = 3600;
    return stored - HOUR > latest ? 0 : stored;
}

}  // namespace game
