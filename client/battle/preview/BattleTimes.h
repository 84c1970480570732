#pragma once

#include <cstdint>
#include <string>

namespace client {

/// Such as 18:30 or 6:30 PM, whichever the device writes, in its time zone.
std::string TimeOfDay(std::int64_t timestamp);
/// On how many days the league plays in this season.
int DaysOfSeason();

}  // namespace client
