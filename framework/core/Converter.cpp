/*
 * Turns JSON values into integers, floating-point numbers, bools, text and dates. Each function
 * tests the kinds of value it accepts in turn and reports the rest as null or `nullopt`, so
 * callers must check the result. Integers stay in a `Json` because they may be signed or unsigned
 * 64-bit values; `TryConvert` then narrows them to the requested type.
 */
#include "framework/core/Converter.h"

#include <cmath>
#include <cstdio>

#include "framework/core/Format.h"

namespace framework::Converter {

namespace {

using engine::Json;
using StringExtensions::ParseNumber;

Json RoundToInteger(double value) {
    // 2^63 is exact as a double, but the largest signed integer, 2^63 - 1, isn't. Hence the upper
    // bounds are exclusive; a cast of a value outside the target's range would be undefined.
    constexpr double LIMIT = 0x1p63;
    // In the default rounding mode, 2.5 gives 2 and 3.5 gives 4.
    const double rounded = std::nearbyint(value);
    if (rounded >= -LIMIT && rounded < LIMIT) return static_cast<std::int64_t>(rounded);
    if (rounded >= LIMIT && rounded < 2 * LIMIT) return static_cast<std::uint64_t>(rounded);
    // NaN also ends here, since each comparison with it is false.
    return nullptr;
}

Json ParseInteger(std::string_view text) {
    if (const auto value = ParseNumber<std::int64_t>(text)) return *value;
    // Reached for text that doesn't parse as signed, such as 9223372036854775808, which is 2^63.
    if (const auto value = ParseNumber<std::uint64_t>(text)) return *value;
    return nullptr;
}

}  // namespace

Json ToInteger(const Json& data) {
    if (const std::string* text = data.AsText()) return ParseInteger(*text);
    if (const std::optional<bool> flag = data.AsBool()) return *flag ? 1 : 0;
    if (data.Is(Json::Kind::Float)) return RoundToInteger(*data.AsFloat());
    return data.Is(Json::Kind::Integer) ? data : nullptr;
}

std::optional<double> ToFloat(const Json& data) {
    if (const std::optional<bool> flag = data.AsBool()) return *flag ? 1 : 0;
    const std::string* const text = data.AsText();
    const std::optional<double> value = text ? ParseNumber<double>(*text) : data.AsFloat();
    // Drops infinities and NaN, whether they come from text or from a number.
    return value && std::isfinite(*value) ? value : std::nullopt;
}

std::optional<bool> ToBool(const Json& data) {
    // Only real numbers count by value. The text "1" isn't a number here and gives nothing, while
    // " TRUE " is accepted.
    if (data.IsNumber()) return *data.AsFloat() != 0;
    const std::string* const text = data.AsText();
    if (!text) return data.AsBool();
    const std::string_view word = StringExtensions::Trim(*text);
    if (StringExtensions::EqualsIgnoringCase(word, "true")) return true;
    if (StringExtensions::EqualsIgnoringCase(word, "false")) return false;
    return std::nullopt;
}

std::optional<std::string> ToText(const Json& data) {
    if (const std::string* text = data.AsText()) return *text;
    if (const auto flag = data.AsBool()) return framework::ToText(*flag);
    // Integers come before `AsFloat`, because a double can't hold each integer above 2^53 exactly
    // and digits would change.
    if (const auto integer = data.AsInteger<std::int64_t>()) return framework::ToText(*integer);
    if (const auto large = data.AsInteger<std::uint64_t>()) return framework::ToText(*large);
    if (const auto number = data.AsFloat()) return framework::ToText(*number);
    return std::nullopt;
}

std::optional<DateTime> ToDateTime(const Json& data) {
    using namespace std::chrono;
    const std::string* const text = data.AsText();
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, length = 0;
    // `%n` stores how many characters were read and doesn't count towards the 6 fields.
    if (!text || std::sscanf(text->c_str(), "%4d-%2d-%2dT%2d:%2d:%2d%n", &year, &month, &day, &hour, &minute,
                             &second, &length) < 6)
        return std::nullopt;
    const year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                              std::chrono::day(static_cast<unsigned>(day))};
    // Needed because the sum below would carry an hour of 24 into the next day instead of failing.
    // `date.ok()` does the same for days such as 2023-02-29.
    const bool isClock = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    // Rejects trailing text: "2024-03-05T12:07:09Z" has 20 characters, but only 19 are read.
    if (!date.ok() || !isClock || static_cast<std::size_t>(length) != text->size()) return std::nullopt;
    return local_days(date) + hours(hour) + minutes(minute) + seconds(second);
}

}  // namespace framework::Converter
