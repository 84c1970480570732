/*
 * Pins down the text that the formatter makes from placeholders, widths and number or date
 * formats, and how it answers invalid input. TryFormat returns no value on failure and can
 * describe the problem, while SafeFormat returns text in either case. The first tests run tables
 * of cases through TryFormat, and the last one checks the patterns that depend on a locale.
 */
#include "framework/core/Format.h"

#include <limits>

#include "framework/core/Culture.h"

namespace framework {
namespace {

using namespace std::chrono_literals;

constexpr DateTime NOON = std::chrono::local_days(std::chrono::year(2024) / 3 / 5) + 12h + 7min + 9s;

struct Filled {
    std::string_view format;
    std::vector<FormatArgument> args;
    // Optional so that it compares directly with the result of TryFormat, where no value means a
    // rejected format and differs from an empty text.
    std::optional<std::string_view> text;
};

TEST(Format, ReplacesPlaceholders) {
    const std::string name = "Ann";
    // Doubled braces stand for single ones, so "{{{0}}}" with 1 gives "{1}". Widths count
    // characters, not bytes: "Ätna" takes five bytes in UTF-8, yet a width of 5 still adds one
    // space. A negative width pads on the right, and a width that is too small cuts nothing.
    // Missing values become empty text.
    const Filled cases[] = {
        {"plain", {}, "plain"},
        {"{1} and {0}, {1}", {name, 7}, "7 and Ann, 7"},
        {"{{0}} {{{0}}} }}{{", {1}, "{0} {1} }{"},
        {"[{0}][{1}][{2}]", {std::nullopt, std::optional<std::string>(), std::optional(3)}, "[][][3]"},
        {"{0} {1} {2}", {true, 'x' == 'y', "text"}, "True False text"},
        {"[{0,5}][{0,-5}][{0,2}]", {"Ätna"}, "[ Ätna][Ätna ][Ätna]"},
        {"{0} {1}", {INT64_MIN, UINT64_MAX}, "-9223372036854775808 18446744073709551615"},
        {"{0} {1} {2} {3}", {0.1f, 0.1, 1e21, -0.0}, "0.1 0.1 1E+21 0"},
        {"{0}", {1234567.5}, "1234567.5"},
        {"{0}", {std::numeric_limits<double>::quiet_NaN()}, "NaN"},
        {"{0}", {NOON}, "2024-03-05T12:07:09"},
    };
    for (const Filled& c : cases) EXPECT_EQ(TryFormat(c.format, c.args), c.text) << c.format;
}

TEST(Format, AppliesNumberAndDateFormats) {
    // A value that rounds to zero loses its sign: -0.2 with F0 gives "0". Zeros in a pattern set
    // the least number of digits, so 123 with "00" stays "123". INT64_MIN is included because its
    // magnitude doesn't fit into a signed 64-bit number. Text ignores a number format.
    const Filled cases[] = {
        {"{0:D3} {1:d2}", {7, -5}, "007 -05"},
        {"{0:F1} {1:F2} {2:F0}", {2.26, 3, -0.2}, "2.3 3.00 0"},
        {"{0:N0} {1:N} {2:n1}", {1234567, -1234.5, 999}, "1,234,567 -1,234.50 999.0"},
        {"{0:G15} {1:G3} {2:G}", {12.300000000000001, 123456.0, 5}, "12.3 1.23E+05 5"},
        {"{0:00}:{1:00} {2:0}", {7, 123, 0.6}, "07:123 1"},
        {"{0:0.0#} {1:0.0#} {2:#.##}", {1.0, 1.256, 0.5}, "1.0 1.26 .5"},
        {"{0:#,##0}", {INT64_MIN}, "-9,223,372,036,854,775,808"},
        {"{0:0000.00}", {-3.14159f}, "-0003.14"},
        {"{0:F2}", {"text"}, "text"},
        {"{0:HH:mm:ss} {0:dd.MM.yyyy}", {NOON}, "12:07:09 05.03.2024"},
    };
    for (const Filled& c : cases) EXPECT_EQ(TryFormat(c.format, c.args), c.text) << c.format;
    // The largest double has 309 digits before the point; the point and 99 decimals follow, so the
    // result is 409 characters long and must not be cut off.
    EXPECT_EQ(SafeFormat("{0:F99}", std::numeric_limits<double>::max()).size(), 309u + 1 + 99);
}

TEST(Format, RejectsInvalidFormats) {
    // The single argument 5 makes index 1 invalid. F100 is just above the 99 decimals accepted in
    // the test before. In "{{{0}}}}" the first closing brace ends the placeholder, the next two
    // form one literal brace, and the last stands alone.
    const char* formats[] = {"{1}",
                             "{0",
                             "{",
                             "}",
                             "a } b",
                             "{}",
                             "{name}",
                             "{-1}",
                             "{0,x}",
                             "{0:Q}",
                             "{0:F100}",
                             "{0,999999999}",
                             "{99999999999999}",
                             "{0:0.0.0}",
                             "{0:D-2}",
                             "{0:0%}",
                             "{{{0}}}}"};
    for (const char* format : formats) {
        std::string problem;
        EXPECT_FALSE(TryFormat(format, std::vector<FormatArgument>{5}, &problem)) << format;
        EXPECT_NE(problem, "") << format;
    }
}

TEST(Format, SafeFormatReturnsADescriptionOfTheFailure) {
    // Index 2 needs a third argument, but there are two. The result carries the format and its
    // arguments, so the faulty call can be found from the text alone.
    const std::string text = SafeFormat("{2}", "a", 1);
    EXPECT_TRUE(text.starts_with("FormatException => a placeholder has no argument\n\nstacktrace:")) << text;
    EXPECT_TRUE(text.ends_with("\n\n msg:{2} args:a,1")) << text;
}

TEST(Culture, UsesTheDateFormatsAndDecimalSeparatorOfTheLocale) {
    const Culture german("de_DE");
    const Culture american("en_US");
    EXPECT_EQ(german.DecimalSeparator(), ",");
    EXPECT_EQ(american.DecimalSeparator(), ".");
    EXPECT_EQ(german.Format(NOON, "t"), "12:07");
    // The single letters "t" and "d" select the locale's own short time and date, whereas longer
    // patterns are followed literally and take only the month names from the locale.
    EXPECT_EQ(american.Format(NOON, "t"), "12:07 PM");
    EXPECT_EQ(german.Format(NOON, "d"), "05.03.24");
    EXPECT_EQ(german.Format(NOON, "dd MMMM"), "05 März");
    EXPECT_EQ(american.Format(NOON, "dd MMM HH:mm"), "05 Mar 12:07");
}

}  // namespace
}  // namespace framework
