#pragma once

#include <cstdint>
#include <string>

namespace framework::RomanNumerals {

/// Empty for 0; thousands repeat "M" without a limit.
std::string ToRoman(std::uint32_t n);

}  // namespace framework::RomanNumerals
