/*
 * Rounds the wall clock down to whole seconds, even before 1970.
 */
#include "framework/core/UnixTimeProvider.h"

#include <chrono>

namespace framework {

std::int64_t UnixTimeProvider::GetUnixTimeSeconds() const {
    return std::chrono::floor<std::chrono::seconds>(_time.WallNow()).time_since_epoch().count();
}

}  // namespace framework
