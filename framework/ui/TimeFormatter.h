#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/core/TimeUtils.h"

namespace framework {

class ILocalization;

/// Formats durations and dates for players. If `localization` is null, the translated parts are missing.
namespace TimeFormatter {

constexpr std::int64_t SECONDS_PER_MINUTE = 60;
constexpr std::int64_t SECONDS_PER_HOUR = 3600;
constexpr std::int64_t SECONDS_PER_DAY = 86400;

/// A function that returns the current Unix time in seconds, for example that of the server.
using Clock = std::function<std::int64_t()>;

/// Formats a duration with at most `amountOfElements` units, beginning with the largest, such as 3d 4h. After
/// minutes, seconds are included even if they are 0: 3m 0s.
std::string FormatToHumanReadable(std::int64_t seconds, int amountOfElements, ILocalization* localization);

/// Formats a duration such as 01:05 or 25:01:01.
std::string StopWatch(std::int64_t seconds);
/// Like `StopWatch`, but from one day on it starts with the number of days: 1d 1:01:01.
std::string StopWatchWithDays(std::int64_t seconds, ILocalization* localization);

/// Returns how long ago a date was, in the largest unit that fits, such as "5 hours ago", or "now" for less
/// than a minute. If `currentTimestamp` is empty, the device's clock is used.
std::string TimeTillNow(std::int64_t timestamp, ILocalization* localization, const Clock& currentTimestamp);
std::string TimeTillNow(DateTime time, ILocalization* localization, const Clock& currentTimestamp);

/// Converts Unix seconds to the device's time zone. Returns the start of 1970 for dates outside the years 1
/// to 9999.
DateTime DateFromTimestamp(double ts);

}  // namespace TimeFormatter
}  // namespace framework
