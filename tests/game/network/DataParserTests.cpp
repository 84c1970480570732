/*
 * Feeds frames to a fresh parser and compares the request ids of the returned updates and the
 * logged lines with the expected ones. A frame holds JSON texts separated by a zero byte and a
 * newline. A text that can't be read is skipped with two log lines, first the text with its token
 * masked and then the reason, and the texts after it are still parsed.
 */
#include "game/network/DataParser.h"

#include "game/model/ControlNodes.h"
#include "game/model/Root.h"
#include "tests/framework/core/RecordingLogger.h"

namespace game {
namespace {

TEST(DataParser, SkipsAndLogsUnreadableUpdates) {
    using std::string_literals::operator""s;
    const struct {
        // Frames with zero bytes need the `s` suffix, or the string would end at the first one.
        std::string frame;
        /// The request ids of the updates, 0 for none.
        std::vector<int> updates;
        std::vector<std::string> log;
    } CASES[] = {
        {"", {}, {}},
        {"\0\n\0\n"s, {}, {}},
        {R"({"req_id":1})", {1}, {}},
        {"{\"req_id\":1}\0\n{}\0\n"s, {1, 0}, {}},
        {"{\"req_id\":1}\0\nnull\0\n{\"req_id\":3}"s, {1, 3}, {"null", "cannot parse data"}},
        {"{\"req_id\":1}\0\n{\"token\":\"s3cret\0\n{\"req_id\":3}"s,
         {1, 3},
         {R"({"token":"***)", "error parsing json: \n"}},
        {R"({"req_id":[1],"unknown":{"a":[{}]}})",
         {},
         {R"({"req_id":[1],"unknown":{"a":[{}]}})", "error parsing"}},
        {R"({"unknown":{"a":[{}]},"req_id":4})", {4}, {}},
        {"[1]", {}, {"[1]", "error parsing"}},
        {std::string(1'000'000, '['), {}, {"[[[", "error parsing"}},
    };
    for (const auto& [frame, updates, log] : CASES) {
        const auto logger = std::make_shared<framework::RecordingLogger>();
        std::vector<int> ids;
        for (const auto& update : DataParser(logger).Parse(frame).dataUpdates)
            ids.push_back(update->reqId ? update->reqId->Value() : 0);
        // One frame has a million characters, too many for a failure message.
        const std::string name = frame.substr(0, 80);
        EXPECT_EQ(ids, updates) << name;
        // The loop below indexes the logged lines by the expected ones, so the counts must match
        // first.
        ASSERT_EQ(logger->lines.size(), log.size()) << name;
        for (std::size_t i = 0; i < log.size(); ++i)
            EXPECT_TRUE(logger->lines[i].starts_with(log[i])) << logger->lines[i].substr(0, 200);
    }
}

}  // namespace
}  // namespace game
