/*
 * Turns values into text, alone or inserted into a format string. `TryFormat` copies the literal
 * text and passes each placeholder to `AppendPlaceholder`, which selects the argument, and
 * `AppendValue` then chooses the conversion by the stored type. Numbers with a format mostly
 * become a `DigitFormat`, which `AppendDigits` carries out. `SafeFormat` builds on `TryFormat` and
 * replaces a failure with a message. The helpers append to one shared string, so those that change
 * their output afterwards remember where it began.
 */
#include "framework/core/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/CallStack.h"
#include "framework/core/Culture.h"
#include "framework/core/StringExtensions.h"

namespace framework {

namespace {

using StringExtensions::ParseNumber;

/// The largest width and precision. Formats may come from outside, and must not be able to produce a huge
/// string.
constexpr int MAX_WIDTH = 1000;
// Also limits the whole digits that a format can demand, as in D99.
constexpr int MAX_PRECISION = 99;

/// The number of digits to show, and whether to group them.
struct DigitFormat {
    // Shorter numbers are filled up with zeros. With 0, the whole part may vanish: 0.5 as #.0
    // gives .5.
    int minWhole = 1;
    // Zeros at the end are removed only beyond this many decimals.
    int minDecimals = 0;
    int maxDecimals = 0;
    bool isGrouped = false;
};

template <class... Args>
void AppendChars(std::string& result, Args... args) {
    // Enough for the largest double with MAX_PRECISION decimals.
    std::array<char, 512> buffer;
    // `to_chars` writes no terminating null, so the returned pointer marks the end of the text.
    const auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), args...).ptr;
    result.append(buffer.data(), end);
}

/// Writes the number, with an upper-case E if it has an exponent.
void AppendExponential(std::string& result, auto... args) {
    // Only the new characters may change; text before them can contain an e of its own.
    const std::size_t start = result.size();
    AppendChars(result, args...);
    std::replace(result.begin() + static_cast<std::ptrdiff_t>(start), result.end(), 'e', 'E');
}

// Writes the shortest digits that still identify the value in its own type, so 0.1f gives 0.1.
// Zero is handled first, which drops the sign of a negative zero. Very small and very large values
// get an exponent: 1e15 becomes 1E+15.
template <std::floating_point T>
void AppendPlain(std::string& result, T value) {
    const T magnitude = std::abs(value);
    if (value == 0) {
        result += '0';
    } else if (std::isnan(value)) {
        result += "NaN";
    } else if (std::isinf(value)) {
        result += value < 0 ? "-Infinity" : "Infinity";
    } else if (magnitude >= T(1e-5) && magnitude < T(1e15)) {
        AppendChars(result, value, std::chars_format::fixed);
    } else {
        AppendExponential(result, value, std::chars_format::scientific);
    }
}

void AppendPlain(std::string& result, std::integral auto value) {
    AppendChars(result, value);
}
void AppendPlain(std::string&, std::monostate) {}
void AppendPlain(std::string& result, bool value) {
    result += value ? "True" : "False";
}
void AppendPlain(std::string& result, std::string_view text) {
    result += text;
}
void AppendPlain(std::string& result, DateTime time) {
    // Rounding down, not toward zero, keeps the time of day from being negative for dates before
    // the epoch.
    const auto day = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss clock(time - day);
    result += SafeFormat("{0:0000}-{1:00}-{2:00}T{3:00}:{4:00}:{5:00}", static_cast<int>(date.year()),
                         static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                         clock.hours().count(), clock.minutes().count(), clock.seconds().count());
}

/// Parses a custom number format such as 00.0# or #,##0.
std::optional<DigitFormat> ParseDigits(std::string_view format) {
    DigitFormat digits{.minWhole = 0};
    const std::size_t point = std::min(format.find('.'), format.size());
    for (const char c : format.substr(0, point)) {
        // A # counts as a required digit only after a 0. In #,##0 just the last character counts,
        // so `minWhole` is 1.
        if (c == '0' || (c == '#' && digits.minWhole > 0))
            ++digits.minWhole;
        else if (c == ',')
            digits.isGrouped = true;
        else if (c != '#')
            return std::nullopt;
    }
    if (point == format.size()) return digits;
    for (const char c : format.substr(point + 1)) {
        if (c != '0' && c != '#') return std::nullopt;
        ++digits.maxDecimals;
        // The last 0 decides how many decimals are required: .0# has a minimum of 1 and a maximum
        // of 2, while .#0 requires both.
        if (c == '0') digits.minDecimals = digits.maxDecimals;
    }
    return digits;
}

/// Writes an absolute value with exactly this many decimals.
void AppendFixed(std::string& result, std::uint64_t magnitude, int decimals) {
    // A whole number has no fraction, so its decimals are zeros. This gives `AppendDigits` the
    // same layout for integers and doubles.
    AppendChars(result, magnitude);
    if (decimals > 0) result.append(1, '.').append(static_cast<std::size_t>(decimals), '0');
}
void AppendFixed(std::string& result, double magnitude, int decimals) {
    AppendChars(result, magnitude, std::chars_format::fixed, decimals);
}

// Expects a magnitude without a sign. For example, 1234.5 as #,##0.0# first becomes 1234.50, is
// shortened to 1234.5 and ends as 1,234.5.
template <class T>
void AppendDigits(std::string& result, T magnitude, bool isNegative, const DigitFormat& format) {
    std::string digits;
    AppendFixed(digits, magnitude, format.maxDecimals);
    const std::size_t point = std::min(digits.find('.'), digits.size());
    if (point < digits.size()) {
        const std::size_t shortest = point + 1 + static_cast<std::size_t>(format.minDecimals);
        while (digits.size() > shortest && digits.back() == '0') digits.pop_back();
        // Without required decimals the point would be left over: 5.00 as 0.## is cut to 5. and
        // then to 5.
        if (digits.back() == '.') digits.pop_back();
    }

    std::string whole = digits.substr(0, point);
    // From here on, a whole part of zero is empty, so that `minWhole` alone decides how many zeros
    // appear.
    if (whole == "0") whole.clear();
    const auto minWhole = static_cast<std::size_t>(format.minWhole);
    if (whole.size() < minWhole) whole.insert(0, minWhole - whole.size(), '0');
    // Commas are inserted from right to left, so the positions still to come don't shift: 1234567
    // becomes 1234,567 and then 1,234,567. This comes after the padding, so 12 as 0,000 gives
    // 0,012.
    if (format.isGrouped)
        for (std::size_t i = whole.size(); i > 3; i -= 3) whole.insert(i - 3, 1, ',');

    // Checks the rounded digits, not the value: -0.004 as F2 gives 0.00 without a minus sign.
    const bool isZero = digits.find_first_not_of("0.") == std::string::npos;
    if (isNegative && !isZero) result += '-';
    result.append(whole).append(digits, point);
}

void AppendDigits(std::string& result, std::int64_t value, const DigitFormat& format) {
    // The lowest number has no positive counterpart in `std::int64_t`, hence the unsigned
    // magnitude.
    AppendDigits(result, Magnitude(value), value < 0, format);
}
void AppendDigits(std::string& result, std::uint64_t value, const DigitFormat& format) {
    AppendDigits(result, value, false, format);
}
void AppendDigits(std::string& result, double value, const DigitFormat& format) {
    AppendDigits(result, std::abs(value), value < 0, format);
}

// Returns false if the format isn't valid for this type. The format must not be empty, because its
// first character is skipped to read the precision. Infinity and NaN ignore the format.
template <class T>
bool AppendNumber(std::string& result, T value, std::string_view format) {
    if (!std::isfinite(static_cast<double>(value))) {
        AppendPlain(result, value);
        return true;
    }
    const std::optional<int> given = ParseNumber<int>(format.substr(1));
    // A letter counts only if it stands alone or has a number from 0 to 99 after it. F200 is
    // therefore treated as a digit pattern and rejected there because of the F.
    const bool isLettered = format.size() == 1 || (given && *given >= 0 && *given <= MAX_PRECISION);
    const int precision = given.value_or(2);
    std::optional<DigitFormat> digits;
    switch (isLettered ? format[0] : '\0') {
        case 'D':
        case 'd':
            // Floats are widened to double before they get here, so D is refused for them too.
            if constexpr (std::floating_point<T>) return false;
            digits = DigitFormat{.minWhole = std::max(1, given.value_or(1))};
            break;
        case 'F':
        case 'f':
            digits = DigitFormat{.minDecimals = precision, .maxDecimals = precision};
            break;
        case 'N':
        case 'n':
            digits = DigitFormat{.minDecimals = precision, .maxDecimals = precision, .isGrouped = true};
            break;
        case 'G':
        case 'g':
            // The precision counts significant digits here, not decimals: 1234 as G3 gives
            // 1.23E+03.
            AppendExponential(result, static_cast<double>(value), std::chars_format::general,
                              given.value_or(15));
            return true;
        default:
            digits = ParseDigits(format);
    }
    // Digit patterns can be of any length, so the limit is checked again. It keeps `AppendChars`
    // within its buffer: the largest double needs 309 digits, a point and at most 99 decimals.
    if (!digits || digits->maxDecimals > MAX_PRECISION || digits->minWhole > MAX_PRECISION) return false;
    AppendDigits(result, value, *digits);
    return true;
}

// Returns false only for a format that a number or date can't use. Text, booleans and missing
// values ignore their format.
bool AppendValue(std::string& result, const FormatArgument& argument, std::string_view format) {
    return std::visit(
        [&]<class T>(const T& value) {
            if (format.empty() || format == "G") {
                AppendPlain(result, value);
                return true;
            }
            if constexpr (std::same_as<T, DateTime>) {
                const std::optional<std::string> text = Culture::Current().Format(value, format);
                result += text.value_or("");
                return text.has_value();
            } else if constexpr (std::same_as<T, float>) {
                // Widening shows the float's exact value: 0.1f as G15 gives 0.100000001490116,
                // whereas without a format it is 0.1.
                return AppendNumber(result, static_cast<double>(value), format);
            } else if constexpr (std::is_arithmetic_v<T> && !std::same_as<T, bool>) {
                return AppendNumber(result, value, format);
            } else {
                AppendPlain(result, value);
                return true;
            }
        },
        argument.Get());
}

/// Pads the text that begins at `start` with spaces, up to the given width. A positive width aligns it to the
/// right, a negative one to the left.
void Align(std::string& result, std::size_t start, int width) {
    // In UTF-8, the later bytes of a character have the form 10xxxxxx. Skipping them makes é count
    // as one character, not two.
    const auto isCharacterStart = [](char c) { return (c & 0xC0) != 0x80; };
    const auto length =
        std::count_if(result.begin() + static_cast<std::ptrdiff_t>(start), result.end(), isCharacterStart);
    const auto missing = std::abs(width) - length;
    if (missing > 0) result.insert(width < 0 ? result.size() : start, static_cast<std::size_t>(missing), ' ');
}

/// Writes the argument for a placeholder such as "0", "0,8" or "0:F2". Returns null, or the reason if the
/// placeholder is invalid.
const char* AppendPlaceholder(std::string& result, std::string_view placeholder,
                              std::span<const FormatArgument> args) {
    std::string_view format;
    // The format is split off first, because it can contain commas: in 0,10:#,##0 only the first
    // comma belongs to the width. Further colons stay in the format.
    if (const std::size_t colon = placeholder.find(':'); colon != std::string_view::npos) {
        format = placeholder.substr(colon + 1);
        placeholder = placeholder.substr(0, colon);
    }
    // 0 stands for no width; a width that can't be parsed leaves this empty and is reported below.
    std::optional<int> width = 0;
    if (const std::size_t comma = placeholder.find(','); comma != std::string_view::npos) {
        width = ParseNumber<int>(placeholder.substr(comma + 1));
        placeholder = placeholder.substr(0, comma);
    }
    const std::optional<int> index = ParseNumber<int>(placeholder);
    if (!index || *index < 0) return "a placeholder has no valid index";
    if (static_cast<std::size_t>(*index) >= args.size()) return "a placeholder has no argument";
    if (!width || *width > MAX_WIDTH || *width < -MAX_WIDTH) return "a placeholder has an invalid width";

    // Padding must apply to this value only, not to the text before it.
    const std::size_t start = result.size();
    if (!AppendValue(result, args[static_cast<std::size_t>(*index)], format))
        return "a placeholder has an unknown format";
    if (*width != 0) Align(result, start, *width);
    return nullptr;
}

}  // namespace

// A failure discards the text built so far, so callers never get a partial result.
std::optional<std::string> TryFormat(std::string_view format, std::span<const FormatArgument> args,
                                     std::string* problem) {
    const auto fail = [&](const char* reason) {
        if (problem) *problem = reason;
        return std::nullopt;
    };
    std::string result;
    result.reserve(format.size() + 16 * args.size());
    while (true) {
        const auto brace =
            std::find_if(format.begin(), format.end(), [](char c) { return c == '{' || c == '}'; });
        result.append(format.begin(), brace);
        if (brace == format.end()) return result;
        format.remove_prefix(static_cast<std::size_t>(brace - format.begin()));

        // Doubled braces must be handled before placeholders: {{0}} becomes {0} and uses no
        // argument.
        if (format.size() > 1 && format[1] == format[0]) {
            result += format[0];
            format.remove_prefix(2);
            continue;
        }
        // A single closing brace gets `npos` as well, so it fails in the same way as an opening
        // one without an end.
        const std::size_t end = format[0] == '{' ? format.find('}') : std::string_view::npos;
        if (end == std::string_view::npos) return fail("a brace has no counterpart");
        if (const char* reason = AppendPlaceholder(result, format.substr(1, end - 1), args))
            return fail(reason);
        format.remove_prefix(end + 1);
    }
}

std::string SafeFormat(std::string_view format, std::span<const FormatArgument> args) {
    std::string problem;
    if (std::optional<std::string> result = TryFormat(format, args, &problem)) return *std::move(result);

    std::string values;
    for (const FormatArgument& argument : args) {
        if (&argument != args.data()) values += ',';
        values += ToText(argument);
    }
    // The faulty format is passed as an argument, so its braces aren't parsed again. The format
    // used here is valid and has five arguments, so this call doesn't fail in turn.
    return SafeFormat("{0} => {1}\n\nstacktrace:{2}\n\n msg:{3} args:{4}", "FormatException", problem,
                      engine::CallStack::Capture().ToText(), format, values);
}

// The result of `AppendValue` can be ignored, since an empty format suits every type.
std::string ToText(const FormatArgument& value) {
    std::string result;
    AppendValue(result, value, "");
    return result;
}

}  // namespace framework
