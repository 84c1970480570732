#pragma once

#include <cstdint>

namespace game {

/// Returns `stored`, a time from the device's settings, or 0 if it is more than an hour after `latest`, the
/// latest plausible time. This happens if the server's clock was wrong when the time was stored. The hour
/// allows for small differences between clocks.
constexpr std::int64_t PlausibleTimeOrZero(std::int64_t stored, std::int64_t latest) {
    constexpr std::int64_t HOUR = 3600;
    return stored - HOUR > latest ? 0 : stored;
}

}  // namespace game
