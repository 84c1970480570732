/*
 * Feeds JSON values to Converter::TryConvert and compares the results, where nullopt means that
 * the value can't be converted. Check runs a table of such cases for one target type. The tables
 * concentrate on the limits: rounding, overflow, spaces, incomplete texts and JSON of the wrong
 * kind. Deserialize, which parses the text itself, is tested at the end.
 */
#include "framework/core/Converter.h"

#include <cmath>

#include "framework/core/Json.h"

namespace framework {

enum class Realm { Dev = 3, Live = 4 };

}  // namespace framework

// Stands outside the framework namespace because a specialization must be in a namespace enclosing
// the template. Converter needs the names to find a Realm by text.
template <>
struct engine::EnumNames<framework::Realm> {
    static constexpr std::pair<std::string_view, framework::Realm> VALUES[] = {
        {"Dev", framework::Realm::Dev}, {"Live", framework::Realm::Live}};
};

namespace framework {
namespace {

template <class T>
struct Case {
    Json data;
    std::optional<T> result;
};

// T can't be deduced from the nested braces, so callers name it. On a failure the message shows
// the JSON of the case.
template <class T>
void Check(std::initializer_list<Case<T>> cases) {
    for (const Case<T>& c : cases) EXPECT_EQ(Converter::TryConvert<T>(c.data), c.result) << c.data.Write();
}

TEST(Converter, ConvertsToIntegersOnlyIfTheyFit) {
    // A text must hold a whole number, so "12.5" fails, while the number 12.5 is rounded. Halves
    // go to the even neighbor: 12.5 becomes 12 and 13.5 becomes 14.
    Check<int>({{"12", 12},
                {" +12 ", 12},
                {"12.5", std::nullopt},
                {"", std::nullopt},
                {"+-1", std::nullopt},
                {12.5, 12},
                {13.5, 14},
                {-0.5, 0},
                {true, 1},
                {3000000000, std::nullopt},
                {NAN, std::nullopt},
                {nullptr, std::nullopt},
                {Json::List(), std::nullopt}});
    Check<unsigned>({{3000000000, 3000000000u}, {-1, std::nullopt}});
    // Rounding comes before the range check: 255.5 becomes 256, which no longer fits.
    Check<std::uint8_t>({{255.5, std::nullopt}, {255, std::uint8_t(255)}});
    // The largest value is given as text because a double can't represent it exactly. 9.3e18 is
    // just above the limit of about 9.22e18.
    Check<std::int64_t>({{"9223372036854775807", INT64_MAX}, {9.3e18, std::nullopt}, {INT64_MIN, INT64_MIN}});
    Check<std::uint64_t>(
        {{"18446744073709551615", UINT64_MAX}, {UINT64_MAX, UINT64_MAX}, {1e300, std::nullopt}});
}

TEST(Converter, ConvertsToFloatsBoolsAndTexts) {
    // The decimal separator is a point whatever the locale, and a number too large for a float is
    // refused instead of becoming infinity.
    Check<float>({{"-1.5e2", -150.0f},
                  {"1,5", std::nullopt},
                  {"nan", std::nullopt},
                  {1e300, std::nullopt},
                  {7, 7.0f}});
    Check<bool>({{"TRUE", true},
                 {" false", false},
                 {"yes", std::nullopt},
                 {0, false},
                 {0.5, true},
                 {UINT64_MAX, true}});
    Check<std::string>({{"", ""},
                        {12, "12"},
                        {UINT64_MAX, "18446744073709551615"},
                        {2.5, "2.5"},
                        {true, "True"},
                        {nullptr, std::nullopt},
                        {Json::Object(), std::nullopt}});
    // Unlike TryConvert, this returns the default value of the type on failure, so a caller can't
    // tell it from a real 0.
    EXPECT_EQ(Converter::ConvertToObject<int>("letters"), 0);
}

TEST(Converter, FindsEnumsByNameOrNumber) {
    // Names match in any case. A number needs no name: 7 is accepted though Realm has no such
    // value, but 3000000000 does not fit the underlying int.
    Check<Realm>({{"dev", Realm::Dev},
                  {"LIVE", Realm::Live},
                  {4, Realm::Live},
                  {"7", static_cast<Realm>(7)},
                  {"", std::nullopt},
                  {"other", std::nullopt},
                  {3000000000, std::nullopt},
                  {nullptr, std::nullopt}});
}

TEST(Converter, ReadsOnlyCompleteAndValidDates) {
    using namespace std::chrono;
    // The time is local. 2024 is a leap year, so the same day in 2023 doesn't exist and must be
    // refused, as must hour 24.
    const DateTime time = local_days(year(2024) / 2 / 29) + 23h + 5min;
    Check<DateTime>({{"2024-02-29T23:05:00", time},
                     {"2023-02-29T23:05:00", std::nullopt},
                     {"2024-02-29T24:05:00", std::nullopt},
                     {"2024-02-29T23:05:00 and more", std::nullopt},
                     {"2024-02-29", std::nullopt},
                     {5, std::nullopt}});
}

TEST(Deserialize, ReturnsOnlyTheRequestedKindOfJson) {
    const std::optional<Json> object = Deserialize(R"({"a":[1,2.5,"x",null]})", Json::Kind::Object);
    ASSERT_TRUE(object);
    EXPECT_EQ(object->Members().at(0).value, Json::List({1, 2.5, "x", nullptr}));
    // The text is valid JSON, but an array is not the requested kind. The next one is an object
    // that breaks off.
    EXPECT_FALSE(Deserialize("[1,2]", Json::Kind::Object));
    EXPECT_FALSE(Deserialize("{\"a\":", Json::Kind::Object));
}

}  // namespace
}  // namespace framework
