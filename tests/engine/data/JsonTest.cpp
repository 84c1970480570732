/*
 * Checks reading, writing and number conversion of JSON values. Each accepted text is compared
 * with its compact form and then parsed again from its indented form, so nothing may get lost on
 * the way. Rejected texts must throw a DataError whose message gives file, line and column, both
 * counted from 1.
 */
#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// Comments, trailing commas and a byte order mark are accepted, and members keep their order.
// Integers stay exact over the signed and unsigned 64-bit ranges, and 1.0 keeps its fraction so
// that it reads back as the same kind of number. A surrogate pair becomes one UTF-8 character; a
// lone surrogate has no UTF-8 form and stays an escape.
TEST(Json, ParsesLenientInputAndRoundTrips) {
    const struct {
        std::string_view text;
        std::string_view written;
    } CASES[] = {
        {"// first\n{\"b\": 1, /* two\nlines */ \"a\": [true, null,],}\n", R"({"b":1,"a":[true,null]})"},
        {"\xEF\xBB\xBF[]", "[]"},
        {"[9223372036854775807, -9223372036854775808, 18446744073709551615]",
         "[9223372036854775807,-9223372036854775808,18446744073709551615]"},
        {"[1.0, 0.1, -2.5e-3, 1e30]", "[1.0,0.1,-0.0025,1e+30]"},
        {R"("\u00e9\ud83d\ude00\/\t\"")", "\"\xC3\xA9\xF0\x9F\x98\x80/\\t\\\"\""},
        {R"(["\ud83d", "\ude00x", "\ud83d\u0041"])", R"(["\ud83d","\ude00x","\ud83dA"])"},
    };
    for (const auto& c : CASES) {
        const Json value = Json::Parse(c.text);
        EXPECT_EQ(value.Write(), c.written);
        EXPECT_EQ(Json::Parse(value.Write(4)), value) << c.text;
    }
}

// A missing comma is reported where the next token starts, but an unclosed string or comment where
// it begins. The depth limit stops the long row of brackets at the 514th, before the recursion
// could exhaust the stack.
TEST(Json, ParseErrorsNameThePosition) {
    const struct {
        std::string text;
        std::string error;
    } CASES[] = {
        {"", "a.json:1:1: expected a value"},
        {"{\n  \"a\": 1\n  \"b\": 2}", "a.json:3:3: expected a comma or }"},
        {"{\"a\" 1}", "a.json:1:6: expected a colon"},
        {"[1] 2", "a.json:1:5: expected nothing more"},
        {"[\n\"open\n]", "a.json:2:1: this string has no end"},
        {"/* open\n", "a.json:1:1: this comment has no end"},
        {"[12abc]", "a.json:1:2: this is not a number, or it is too large"},
        {"\"\\u12\"", "a.json:1:4: expected four hexadecimal digits"},
        {"\"\\x\"", "a.json:1:3: unknown escape"},
        {std::string(100000, '['), "a.json:1:514: nested too deeply"},
    };
    for (const auto& c : CASES) {
        try {
            Json::Parse(c.text, "a.json");
            ADD_FAILURE() << "accepted " << c.text.substr(0, 20);
        } catch (const DataError& failure) {
            EXPECT_EQ(failure.what(), c.error);
        }
    }
}

TEST(Json, WritesObjectsBuiltInCodeAndConvertsIntegers) {
    Json object = Json::Object();
    object.Set("id", 7);
    object.Set("names", Json::List({"a", 1.5}));
    object.Set("none", Json::Object());
    // Setting a name again replaces the value in its old place, so id is still written first.
    object.Set("id", 8u);
    EXPECT_EQ(object.Write(2),
              "{\n  \"id\": 8,\n  \"names\": [\n    \"a\",\n    1.5\n  ],\n  \"none\": {}\n}");
    EXPECT_EQ(object.Find("id")->AsInteger<std::int8_t>(), 8);
    // A value outside the range of the requested type gives no result instead of being cut off.
    EXPECT_EQ(Json(300).AsInteger<std::uint8_t>(), std::nullopt);
    EXPECT_EQ(Json(-1).AsInteger<std::uint64_t>(), std::nullopt);
}

}  // namespace
}  // namespace engine
