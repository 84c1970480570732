#pragma once

#include <string>

namespace framework::FloatExtensions {

/// Rounds to this many decimals and returns the number as a string without unnecessary decimals. Halves are
/// rounded to the even digit. Doesn't depend on the device's locale.
std::string Round(float value, int decimalPlaces);

/// Whether the values differ by at most `precision`.
bool AlmostEquals(float a, float b, float precision);

}  // namespace framework::FloatExtensions
