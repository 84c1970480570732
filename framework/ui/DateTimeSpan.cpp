#include "framework/ui/DateTimeSpan.h"

#include <algorithm>
#include <utility>

namespace framework {
namespace {

using std::chrono::floor;
using std::chrono::months;
using std::chrono::year_month_day;

year_month_day DateOf(DateTime time) {
    return year_month_day(floor<std::chrono::days>(time));
}

DateTime Later(DateTime time, months count) {
    year_month_day date = DateOf(time) + count;
    if (!date.ok()) date = date.year() / date.month() / std::chrono::last;
    return std::chrono::local_days(date) + (time - floor<std::chrono::days>(time));
}

/// Returns the number of whole months from one time to a later one.
months MonthsBetween(DateTime from, DateTime to) {
    const auto month = [](year_month_day date) { return date.year() / date.month(); };
    const months count = month(DateOf(to)) - month(DateOf(from));
    return Later(from, count) > to ? count - months(1) : count;
}

}  // namespace

DateTimeSpan DateTimeSpan::CompareDates(DateTime date1, DateTime date2) {
    const auto [from, to] = std::minmax(date1, date2);
    // Count the remaining months from the end of the last full year, not from `from`: the results differ if
    // `from` is 29 February.
    const auto years = static_cast<int>(MonthsBetween(from, to).count() / 12);
    const DateTime afterYears = Later(from, months(12 * years));
    const months rest = MonthsBetween(afterYears, to);
    const auto left = to - Later(afterYears, rest);

    const auto days = floor<std::chrono::days>(left);
    const std::chrono::hh_mm_ss time(left - days);
    return {years, static_cast<int>(rest.count()), static_cast<int>(days.count()),
            static_cast<int>(time.hours().count()), static_cast<int>(time.minutes().count())};
}

}  // namespace framework
