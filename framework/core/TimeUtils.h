#pragma once

#include <chrono>
#include <cstdint>
#include <string>

namespace framework {

/// A date and time as a calendar and clock on the wall show it.
using DateTime = std::chrono::local_seconds;

namespace TimeUtils {

/// Unix seconds as the device's time zone shows them. What lies beyond the years 1 to 9999 counts as the
/// nearest of them.
DateTime TimestampToDateTime(std::int64_t timestamp);

/// Such as 01:02; the sign is dropped.
std::string FormatHourMinutesFromSeconds(std::int64_t seconds);

}  // namespace TimeUtils
}  // namespace framework
