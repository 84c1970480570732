#pragma once

#include <string>

namespace framework::FloatExtensions {

/// Rounded to the given decimals, halves to the even digit, without trailing zeros, the same in every
/// culture.
std::string Round(float value, int decimalPlaces);

/// Whether the two lie at most `precision` apart.
bool AlmostEquals(float a, float b, float precision);

}  // namespace framework::FloatExtensions
