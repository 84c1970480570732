/*
 * Turns integers into short display text. Both shortening functions work on the magnitude, leave
 * small values whole, and otherwise take the largest unit that fits from a table. Big numbers are
 * then cut off with integer arithmetic, while byte sizes are divided and rounded as floating-point
 * numbers.
 */
#include "framework/core/StringUtils.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "framework/core/Culture.h"
#include "framework/core/FloatExtensions.h"
#include "framework/core/Format.h"

namespace framework::StringUtils {

namespace {

struct Unit {
    std::uint64_t size;
    std::string_view symbol;
};

constexpr std::array BIG_NUMBERS{Unit{1'000'000'000, "G"}, Unit{1'000'000, "M"}, Unit{1000, "k"}};
constexpr std::array BYTE_SIZES{Unit{1ull << 40, " TB"}, Unit{1ull << 30, " GB"}, Unit{1ull << 20, " MB"},
                                Unit{1ull << 10, "kB"}};

template <std::size_t N>
const Unit& LargestWithin(const std::array<Unit, N>& units, std::uint64_t magnitude) {
    // The search leaves out the last unit, which is the fallback when no larger one fits. The
    // tables must therefore stay sorted from large to small.
    return *std::find_if(units.begin(), units.end() - 1,
                         [&](const Unit& unit) { return magnitude >= unit.size; });
}

}  // namespace

std::string FormatLongNumber(std::int64_t number, bool forceSign) {
    std::string text = SafeFormat(forceSign && number >= 0 ? "+{0:N0}" : "{0:N0}", number);
    std::replace(text.begin(), text.end(), ',', ' ');
    return text;
}

std::string FormatBigNumberWithSymbols(std::int64_t value) {
    const std::uint64_t magnitude = Magnitude(value);
    if (magnitude < 10'000) return FormatLongNumber(value);

    const Unit& unit = LargestWithin(BIG_NUMBERS, magnitude);
    // The sign is written separately because the rest uses the unsigned magnitude. Negative
    // numbers are thus cut off towards zero: -12349 becomes -12.34k.
    std::string text = value < 0 ? "-" : "";
    text += ToText(magnitude / unit.size);
    // Uses only integers: with floating-point division, 1150000 would be shown as 1.14M.
    if (const std::uint64_t hundredths = magnitude % unit.size * 100 / unit.size; hundredths > 0) {
        text += Culture::Current().DecimalSeparator();
        text += SafeFormat("{0:00}", hundredths);
        // Drops one trailing zero: 12500 has 50 hundredths and becomes 12.5k, while 12050 has 5,
        // is padded to 05 and stays 12.05k.
        if (text.back() == '0') text.pop_back();
    }
    return text.append(unit.symbol);
}

std::string BytesToHumanReadable(std::int64_t value, int roundDigits) {
    const std::uint64_t magnitude = Magnitude(value);
    if (magnitude < 1024) return ToText(value);
    const Unit& unit = LargestWithin(BYTE_SIZES, magnitude);
    const double quotient = static_cast<double>(value) / static_cast<double>(unit.size);
    return FloatExtensions::Round(static_cast<float>(quotient), roundDigits).append(unit.symbol);
}

}  // namespace framework::StringUtils
