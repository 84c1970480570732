#pragma once

#include <cstdint>

namespace game {

/// Returns a time that was stored on the device, or 0 if it is later than it can be, for example because the
/// server's clock was wrong when it was stored. `latest` is the latest possible time. Up to an hour more is
/// accepted, because clocks differ a little.
constexpr std::int64_t PlausibleTimeOrZero(std::int64_t stored, std::int64_t latest) {
    constexpr std::int64_t HOUR = 3600;
    return stored - HOUR > latest ? 0 : stored;
}

}  // namespace game
