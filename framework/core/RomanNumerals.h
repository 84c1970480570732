#pragma once

#include <cstdint>
#include <string>

namespace framework::RomanNumerals {

/// Returns an empty string for 0. Large numbers have an "M" for each thousand.
std::string ToRoman(std::uint32_t n);

}  // namespace framework::RomanNumerals
