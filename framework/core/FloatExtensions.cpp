/*
 * Rounds floats for display and compares them with a tolerance.
 */
#include "framework/core/FloatExtensions.h"

#include <algorithm>
#include <cmath>

#include "framework/core/Format.h"

namespace framework::FloatExtensions {

std::string Round(float value, int decimalPlaces) {
    // A negative count acts as 0, one above 15 as 15. With 2, the scale is 100.
    const double scale = std::pow(10.0, std::clamp(decimalPlaces, 0, 15));
    return ToText(std::nearbyint(static_cast<double>(value) * scale) / scale);
}

bool AlmostEquals(float a, float b, float precision) {
    return std::abs(a - b) <= precision;
}

}  // namespace framework::FloatExtensions
