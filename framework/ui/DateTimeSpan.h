#pragma once

#include "framework/core/TimeUtils.h"

namespace framework {

/// The difference between two dates in calendar units.
class DateTimeSpan {
public:
    DateTimeSpan(int years, int months, int days, int hours, int minutes)
        : _years(years), _months(months), _days(days), _hours(hours), _minutes(minutes) {}

    /// The dates may be in either order. A month after 31 January is the last day of February.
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
