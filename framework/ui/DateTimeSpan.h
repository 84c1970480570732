#pragma once

#include "framework/core/TimeUtils.h"

namespace framework {

/// The distance between two dates as a calendar counts it.
class DateTimeSpan {
public:
    DateTimeSpan(int years, int months, int days, int hours, int minutes)
        : _years(years), _months(months), _days(days), _hours(hours), _minutes(minutes) {}

    /// In either order. A month later is the same day of the month, or the last one where there is no such
    /// day.
    static DateTimeSpan CompareDates(DateTime date1, DateTime date2);

    int Years() const { return _years; }
    int Months() const { return _months; }
    int Days() const { return _days; }
    int Hours() const { return _hours; }
    int Minutes() const { return _minutes; }
    bool operator==(const DateTimeSpan&) const = default;

private:
    int _years;
    int _months;
    int _days;
    int _hours;
    int _minutes;
};

}  // namespace framework
