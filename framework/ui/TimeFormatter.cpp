/*
 * Turns durations and ages into text for players. Durations are split by division and remainder on
 * their unsigned magnitude, and a minus sign is put in front separately. An age is the difference
 * between two calendar dates, of which just the largest unit that isn't 0 is written. Words and
 * unit formats come from the localization object that the caller passes in.
 */
#include "framework/ui/TimeFormatter.h"

#include <chrono>

#include "framework/core/Format.h"
#include "framework/core/ILocalization.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/ui/DateTimeSpan.h"
#include "framework/ui/LocalizationTags.h"

namespace framework::TimeFormatter {
namespace {

namespace Tags = LocalizationTags;

std::string Translate(ILocalization* localization, std::string_view tag) {
    return localization ? localization->Translate(tag) : std::string();
}

std::string GetFormattedTimeSpan(std::string_view tag, std::uint64_t timeValue, ILocalization* localization) {
    const FormatArgument value(timeValue);
    return localization ? localization->Translate(tag, {&value, 1}) : std::string();
}

std::string StopWatch(std::uint64_t seconds) {
    // 3905 seconds are 65 minutes, so the minutes are 65 % 60 = 5 and the result is 1:05:05. The
    // hours don't wrap at 24, and below one hour they are left out.
    const std::string minutes = SafeFormat("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60);
    return seconds >= SECONDS_PER_HOUR ? std::to_string(seconds / SECONDS_PER_HOUR) + ":" + minutes : minutes;
}

std::int64_t DeviceTimestamp() {
    if (Services::Initialized()) return Services::Core()->UnixTimeProvider().GetUnixTimeSeconds();
    return std::chrono::system_clock::to_time_t(std::chrono::system_clock::now());
}

}  // namespace

std::string FormatToHumanReadable(std::int64_t seconds, int amountOfElements, ILocalization* localization) {
    const std::uint64_t span = Magnitude(seconds);
    const std::pair<std::string_view, std::uint64_t> largeUnits[] = {
        {Tags::GENERIC_DAYS_FORMAT, span / SECONDS_PER_DAY},
        {Tags::GENERIC_HOURS_FORMAT, span / SECONDS_PER_HOUR % 24},
        {Tags::GENERIC_MINUTES_FORMAT, span / SECONDS_PER_MINUTE % 60}};

    std::string text(seconds < 0 ? "-" : "");
    bool isWritten = false;
    const auto append = [&](std::string_view tag, std::uint64_t count) {
        text.append(isWritten ? " " : "").append(GetFormattedTimeSpan(tag, count, localization));
        isWritten = true;
    };
    int left = amountOfElements;
    for (const auto& [tag, count] : largeUnits) {
        // Leading units that are 0 are skipped and don't use up the allowed number of units.
        if (!isWritten && count == 0) continue;
        --left;
        // Stops when the units are used up or when the last one allowed would be 0. With two
        // units, 273600 seconds give 3d 4h, but 259200 give 3d instead of 3d 0h.
        if (left < 0 || (left == 0 && count == 0)) return text;
        append(tag, count);
    }
    // Below one minute, the seconds are the only unit and are written whatever the limit is.
    if (!isWritten || left > 0) append(Tags::GENERIC_SECONDS_FORMAT, span % SECONDS_PER_MINUTE);
    return text;
}

std::string StopWatch(std::int64_t seconds) {
    // The unsigned argument picks the private overload above; a signed one would make this
    // function call itself.
    return (seconds < 0 ? "-" : "") + StopWatch(Magnitude(seconds));
}

std::string StopWatchWithDays(std::int64_t seconds, ILocalization* localization) {
    const std::uint64_t span = Magnitude(seconds);
    std::string text(seconds < 0 ? "-" : "");
    if (span >= SECONDS_PER_DAY)
        text += GetFormattedTimeSpan(Tags::GENERIC_DAYS_FORMAT, span / SECONDS_PER_DAY, localization) + " ";
    // `span` is unsigned, so this also calls the private overload. The remainder is less than a
    // day, so its hours stay below 24.
    return text + StopWatch(span % SECONDS_PER_DAY);
}

std::string TimeTillNow(std::int64_t timestamp, ILocalization* localization, const Clock& currentTimestamp) {
    // Whole seconds up to the year 9999 fit into a double exactly.
    return TimeTillNow(DateFromTimestamp(static_cast<double>(timestamp)), localization, currentTimestamp);
}

std::string TimeTillNow(DateTime time, ILocalization* localization, const Clock& currentTimestamp) {
    const std::int64_t now = currentTimestamp ? currentTimestamp() : DeviceTimestamp();
    const DateTimeSpan span = DateTimeSpan::CompareDates(time, DateFromTimestamp(static_cast<double>(now)));
    const struct {
        int count;
        std::string_view one;
        std::string_view several;
    } units[] = {{span.Years(), Tags::YEAR, Tags::YEARS},
                 {span.Months(), Tags::MONTH, Tags::MONTHS},
                 {span.Days(), Tags::DAY, Tags::DAYS},
                 {span.Hours(), Tags::HOUR, Tags::HOURS},
                 {span.Minutes(), Tags::MINUTE, Tags::MINUTES}};
    // The first unit that isn't 0 decides, without rounding: 1 hour and 50 minutes count as 1
    // hour. A count of 1 has its own tag because the word differs from the plural.
    for (const auto& [count, one, several] : units) {
        if (count == 0) continue;
        const std::string amount =
            count == 1 ? Translate(localization, one)
                       : GetFormattedTimeSpan(several, static_cast<std::uint64_t>(count), localization);
        return amount + " " + Translate(localization, Tags::AGO);
    }
    return Translate(localization, Tags::NOW);
}

DateTime DateFromTimestamp(double ts) {
    constexpr double FIRST = -62135596800;  // 0001-01-01
    constexpr double END = 253402300800;    // 10000-01-01
    // Written with `!` so that NaN, for which both comparisons are false, is rejected too. The
    // check must come before the cast, which is undefined for numbers that don't fit.
    if (!(ts >= FIRST && ts < END)) return DateTime();
    return TimeUtils::TimestampToDateTime(static_cast<std::int64_t>(ts));
}

}  // namespace framework::TimeFormatter
