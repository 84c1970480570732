#include "framework/core/RomanNumerals.h"

#include <string_view>

namespace framework::RomanNumerals {

namespace {

struct Rule {
    std::uint32_t n;
    std::string_view symbol;
};

constexpr Rule RULES[] = {{1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"},
                          {90, "XC"},  {50, "L"},   {40, "XL"}, {10, "X"},   {9, "IX"},
                          {5, "V"},    {4, "IV"},   {1, "I"}};

}  // namespace

std::string ToRoman(std::uint32_t n) {
    std::string result;
    for (const Rule& rule : RULES)
        for (; n >= rule.n; n -= rule.n) result += rule.symbol;
    return result;
}

}  // namespace framework::RomanNumerals
