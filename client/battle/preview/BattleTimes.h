#pragma once

#include <cstdint>
#include <string>

namespace client {

/// Returns the time of day in the device's time zone and format, such as 18:30 or 6:30 PM.
std::string TimeOfDay(std::int64_t timestamp);
/// Returns on how many days the league plays in this season, or 30 if that isn't known.
int DaysOfSeason();

}  // namespace client
