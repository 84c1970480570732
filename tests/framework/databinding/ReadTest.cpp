/*
 * Parses JSON text into nodes of the toy tree and checks the values, the text written back and the
 * errors. Values that don't fit are handled in two ways: the leaves id and slot become empty,
 * while other fields make ReadTree throw an engine::DataError that names the source, line and
 * column.
 */
#include <gtest/gtest.h>

#include "tests/framework/databinding/ToyTree.h"

namespace framework::test {
namespace {

TEST(Read, LeafConvertsItsValueOrBecomesEmpty) {
    // Slot names match in any case, so "hair" gives 2. A number without a name, such as 42, is
    // kept, but 99999999999 exceeds 32 bits and gives 0. Objects and lists are skipped and also
    // give 0.
    const struct {
        const char* json;
        std::int64_t id;
        int slot;
    } CASES[] = {
        {R"({"id":42,"slot":2})", 42, 2},
        {R"({"id":42.0,"slot":"hair"})", 42, 2},
        {R"({"id":"42","slot":42})", 42, 42},
        {R"({"id":null,"slot":null})", 0, 0},
        {R"({"id":"abc","slot":"abc"})", 0, 0},
        {R"({"id":-9223372036854775808,"slot":99999999999})", std::numeric_limits<std::int64_t>::min(), 0},
        {R"({"id":{"a":[1,{}]},"slot":[]})", 0, 0},
    };
    for (const auto& c : CASES) {
        const auto hero = ReadTree<Hero>(c.json);
        EXPECT_EQ(hero->id->Value(), c.id) << c.json;
        EXPECT_EQ(static_cast<int>(hero->slot->Value()), c.slot) << c.json;
    }
}

TEST(Read, KeepsTextWithLoneSurrogate) {
    // The lone surrogate D83D is kept as the three bytes ED A0 BD. The key TITLE still finds the
    // field registered as Title.
    const auto hero = ReadTree<Hero>(R"({"unknown":[{"a":"\n"}],"nm":"a\ud83dz","TITLE":"\u00e9"})");
    EXPECT_EQ(*hero->name->Value(), "a\xED\xA0\xBDz");
    EXPECT_EQ(hero->title, "é");
}

TEST(Read, WritesTheSameJsonAsItRead) {
    // The order matters: the field of Boss comes before those inherited from Hero, and del comes
    // last.
    const std::string json = R"({"rage":1,"id":2,"nm":"a","xp":3,"slot":2,"Title":null,"wins":4,"expires":5,)"
                             R"("duel":[6,7],"del":1})";
    EXPECT_EQ(ReadTree<Boss>(json)->Write().Write(), json);
    // A map read from a list is written as an object, with the id 8 as the member's name.
    EXPECT_EQ(ReadTree<Fighters>(R"([{"id":8}])")->Write().Members()[0].name, "8");
}

TEST(Read, InvalidJsonThrowsErrorWithPosition) {
    // The prefix takes 11 columns, so the error at column 524 points at the 513th bracket.
    std::string deep = R"({"unknown":)" + std::string(100'000, '[');
    const struct {
        std::string json;
        const char* error;
    } CASES[] = {
        {R"({"player":{"wins":1})", "reply:1:21: expected a comma or }"},
        {R"({"player":{"nm":"A)", "reply:1:17: this string has no end"},
        {R"({"player":7})", "reply:1:11: expected an object"},
        {R"({"player":{"wins":"many"}})", "reply:1:19: can't convert this value to the field's type"},
        {R"({"player":{"xp":null}})", "reply:1:17: can't convert this value to the field's type"},
        {R"({"ts":[1]})", "reply:1:7: expected a single value"},
        {R"({"online":[1,"x"]})", "reply:1:14: can't convert this value to the field's type"},
        {R"({"guilds":{"x":{}}})", "reply:1:12: this key isn't a number, or it is too large"},
        {R"({"ts":1} x)", "reply:1:10: expected nothing more"},
        {deep, "reply:1:524: nested too deeply"},
        {"", "reply:1:1: expected a value"},
    };
    for (const auto& c : CASES) {
        try {
            ReadTree<Tree>(c.json, "reply");
            // Shortened because the deeply nested text has over 100,000 characters.
            ADD_FAILURE() << "accepted " << c.json.substr(0, 40);
        } catch (const engine::DataError& failure) {
            EXPECT_STREQ(failure.what(), c.error);
        }
    }
}

}  // namespace
}  // namespace framework::test
