#pragma once

#include <chrono>
#include <cstdint>
#include <string>

namespace framework {

/// A local date and time, without a time zone.
using DateTime = std::chrono::local_seconds;

namespace TimeUtils {

/// Converts Unix seconds to the device's time zone. Times outside the years 1 to 9999 are limited to that
/// range.
DateTime TimestampToDateTime(std::int64_t timestamp);

/// Returns hours and minutes, such as 01:02. Ignores the sign.
std::string FormatHourMinutesFromSeconds(std::int64_t seconds);

}  // namespace TimeUtils
}  // namespace framework
