#pragma once

#include <cstdint>
#include <string>

namespace client {

/// Returns the time of day in the device's time zone and format, such as 18:30 or 6:30 PM.
std::string TimeOfDay(std::int64_t timestamp);
/// Returns the number of days with battles in this season, or 30 if it isn't known.
int DaysOfSeason();

}  // namespace client
