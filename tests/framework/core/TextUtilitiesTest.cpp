/*
 * Tests the helpers for numbers, sizes, times and text, mostly with tables of inputs and expected
 * results that a loop compares. The tables concentrate on the limits: where a unit changes, how
 * digits are dropped, and what happens to empty, negative, extreme or malformed input. The locale
 * and time zone are fixed for the whole file, because the results must not depend on the machine.
 */
#include <math.h>
#include <stdlib.h>
#include <time.h>

#include "framework/core/FloatExtensions.h"
#include "framework/core/RomanNumerals.h"
#include "framework/core/StringExtensions.h"
#include "framework/core/StringUtils.h"
#include "framework/core/StringValidator.h"
#include "framework/core/TimeUtils.h"
#include "tests/program/TestVariable.h"

namespace framework {
namespace {

const tests::TestVariable CULTURE("LC_ALL", "en_US.UTF-8");
// POSIX counts offsets westwards, so -5:30 is a zone that is 5 hours and 30 minutes ahead of UTC.
const tests::TestVariable ZONE("TZ", "XXX-5:30");

TEST(StringUtils, AbbreviatesBigNumbers) {
    // Numbers are shortened from 10000 on, in both directions. Surplus digits are cut off, not
    // rounded: 19999 is 19.999k and becomes 19.99k. Zeros at the end are dropped, as in 12.5k. G
    // is the largest unit here, so INT64_MIN keeps a long number before it; its absolute value
    // doesn't fit into 64 signed bits.
    const std::pair<std::int64_t, const char*> cases[] = {
        {0, "0"},
        {9999, "9 999"},
        {-9999, "-9 999"},
        {10000, "10k"},
        {10030, "10.03k"},
        {12345, "12.34k"},
        {19999, "19.99k"},
        {-12345, "-12.34k"},
        {12500, "12.5k"},
        {999999, "999.99k"},
        {1000000, "1M"},
        {1150000, "1.15M"},
        {1090000, "1.09M"},
        {1234567890, "1.23G"},
        {INT64_MIN, "-9223372036.85G"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(StringUtils::FormatBigNumberWithSymbols(value), text);
}

TEST(StringUtils, FormatLongNumberSeparatesThousands) {
    EXPECT_EQ(StringUtils::FormatLongNumber(1234567), "1 234 567");
    EXPECT_EQ(StringUtils::FormatLongNumber(0, true), "+0");
    EXPECT_EQ(StringUtils::FormatLongNumber(-5, true), "-5");
    EXPECT_EQ(StringUtils::FormatLongNumber(INT64_MIN), "-9 223 372 036 854 775 808");
}

TEST(StringUtils, FormatsByteSizes) {
    // The unit is chosen before rounding: 1048575 is one byte short of a megabyte, so it stays in
    // kB and is rounded up to 1024. Halves go to the even neighbour: 2560 is 2.5 kB and gives 2,
    // 3584 is 3.5 kB and gives 4.
    const std::tuple<std::int64_t, int, const char*> cases[] = {
        {1023, 2, "1023"},      {1024, 2, "1kB"},       {1536, 1, "1.5kB"},
        {1048575, 2, "1024kB"}, {1572864, 1, "1.5 MB"}, {-(3ll << 30), 0, "-3 GB"},
        {1ll << 40, 2, "1 TB"}, {2560, 0, "2kB"},       {3584, 0, "4kB"},
    };
    for (const auto& [value, digits, text] : cases)
        EXPECT_EQ(StringUtils::BytesToHumanReadable(value, digits), text);
}

TEST(FloatExtensions, AlmostEqualsAllowsForThePrecision) {
    // A difference equal to the precision still counts as equal. Both 1.25 and 0.25 are exact in
    // binary, so rounding can't disturb this check.
    EXPECT_TRUE(FloatExtensions::AlmostEquals(1, 1.25f, 0.25f));
    EXPECT_FALSE(FloatExtensions::AlmostEquals(1, 1.26f, 0.25f));
    EXPECT_FALSE(FloatExtensions::AlmostEquals(NAN, NAN, 1));
}

TEST(RomanNumerals, ConvertsNumbersToRomanNumerals) {
    // Zero has no numeral and gives an empty text. Above 3999 the M is simply repeated.
    const std::pair<std::uint32_t, const char*> cases[] = {
        {0, ""}, {49, "XLIX"}, {1994, "MCMXCIV"}, {4000, "MMMM"}};
    for (const auto& [n, text] : cases) EXPECT_EQ(RomanNumerals::ToRoman(n), text);
}

TEST(TimeUtils, FormatsHoursAndMinutes) {
    // Seconds are cut off and the sign is dropped: 3725 and -3725 are both 1 hour, 2 minutes and 5
    // seconds. Hours don't wrap at 24.
    const std::pair<std::int64_t, const char*> cases[] = {{0, "00:00"},     {3725, "01:02"},
                                                          {-3725, "01:02"}, {35999, "09:59"},
                                                          {36000, "10:00"}, {360000, "100:00"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(TimeUtils::FormatHourMinutesFromSeconds(seconds), text);
}

TEST(TimeUtils, ConvertsTimestampsToLocalTime) {
    using namespace std::chrono;
    EXPECT_EQ(TimeUtils::TimestampToDateTime(0), local_days(year(1970) / 1 / 1) + 5h + 30min);
    // For the extremes only the validity of the date matters, not which date it is. `year` covers
    // just -32767 to 32767.
    for (const std::int64_t absurd : {INT64_MIN, INT64_MAX}) {
        const year_month_day date(floor<days>(TimeUtils::TimestampToDateTime(absurd)));
        EXPECT_TRUE(date.ok());
    }
}

TEST(StringExtensions, SplitsAtEveryKindOfLineBreak) {
    using Lines = std::vector<std::string>;
    EXPECT_EQ(StringExtensions::SplitByNewLine("a\r\nb\n\nc"), (Lines{"a", "b", "", "c"}));
    // A lone \r is a break of its own, whereas \r\n is a single one. A break at the end adds an
    // empty last line, but an empty text has no lines at all.
    EXPECT_EQ(StringExtensions::SplitByNewLine("a\r\rb\n"), (Lines{"a", "", "b", ""}));
    EXPECT_EQ(StringExtensions::SplitByNewLine(""), Lines{});
}

TEST(StringExtensions, ConvertsCamelCaseToSnakeCase) {
    // Each capital gets its own underscore unless it comes first, so abbreviations are split into
    // letters. Letters outside ASCII are converted too.
    const std::pair<const char*, const char*> cases[] = {
        {"camelCaseText", "camel_case_text"}, {"XMLValue", "x_m_l_value"}, {"", ""}, {"éÉtage", "é_étage"}};
    for (const auto& [text, expected] : cases) EXPECT_EQ(StringExtensions::ToUnderscore(text), expected);
}

TEST(StringValidator, ReplacesInvalidUtf8) {
    // An invalid sequence becomes one bar, however many bytes it has. ED A0 BD and ED B2 80 are
    // encoded surrogates, which UTF-8 forbids; E2 82 and the final C3 are characters that were cut
    // off. The literal before "b" is split because the b would otherwise be read as another hex
    // digit.
    const std::pair<std::string, std::string> cases[] = {
        {"Grüße 🎲", "Grüße 🎲"},
        {"a\xED\xA0\xBD"
         "b",
         "a|b"},
        {"\xED\xB2\x80", "|"},
        {"x\xFFy\xC3", "x|y|"},
        {"\xE2\x82", "|"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(StringValidator::GetUTF8OnlyString(text), expected);
}

}  // namespace
}  // namespace framework
