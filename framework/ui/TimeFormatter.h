#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/core/TimeUtils.h"

namespace framework {

class ILocalization;

/// Durations and moments as players read them. Without a localization the translated pieces are missing.
namespace TimeFormatter {

constexpr std::int64_t SECONDS_PER_MINUTE = 60;
constexpr std::int64_t SECONDS_PER_HOUR = 3600;
constexpr std::int64_t SECONDS_PER_DAY = 86400;

/// The time in seconds, wherever it comes from.
using Clock = std::function<std::int64_t()>;

/// In at most so many units from the largest on, such as 3d 4h. Minutes come with their seconds even if these
/// are 0.
std::string FormatToHumanReadable(std::int64_t seconds, int amountOfElements, ILocalization* localization);

/// Such as 01:05 or 25:01:01.
std::string StopWatch(std::int64_t seconds);
/// The same with days in front, from one day on.
std::string StopWatchWithDays(std::int64_t seconds, ILocalization* localization);

/// How long ago a moment was, in its largest unit. Without a clock the device's own counts.
std::string TimeTillNow(std::int64_t timestamp, ILocalization* localization, const Clock& currentTimestamp);
std::string TimeTillNow(DateTime time, ILocalization* localization, const Clock& currentTimestamp);

/// Unix seconds as the device's time zone shows them; the beginning of 1970 for what no calendar has.
DateTime DateFromTimestamp(double ts);

}  // namespace TimeFormatter
}  // namespace framework
