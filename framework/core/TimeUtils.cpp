/*
 * Converts Unix timestamps to local dates, and seconds to hours and minutes.
 */
#include "framework/core/TimeUtils.h"

#include <time.h>

#include <algorithm>

#include "framework/core/Format.h"

namespace framework::TimeUtils {

namespace {

constexpr std::int64_t FIRST_TIMESTAMP = -62135510400;  // 0001-01-02: no time zone can turn it into year 0
constexpr std::int64_t LAST_TIMESTAMP = 253402214400;   // 9999-12-31

}  // namespace

DateTime TimestampToDateTime(std::int64_t timestamp) {
    const time_t time = std::clamp(timestamp, FIRST_TIMESTAMP, LAST_TIMESTAMP);
    tm parts{};
    localtime_r(&time, &parts);
    // Adding the zone's offset gives the local clock reading: with an offset of 7200, timestamp 0
    // becomes 02:00.
    return DateTime(std::chrono::seconds(time + parts.tm_gmtoff));
}

std::string FormatHourMinutesFromSeconds(std::int64_t seconds) {
    const std::uint64_t magnitude = Magnitude(seconds);
    // Hours may exceed a day: 90061 seconds give 25:01.
    return SafeFormat("{0:00}:{1:00}", magnitude / 3600, magnitude / 60 % 60);
}

}  // namespace framework::TimeUtils
