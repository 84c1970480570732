/*
 * Measures what it costs to turn a large JSON reply into a tree of nodes and to merge that tree
 * into a live one. MakeReply writes the text, and Run parses it with RapidJSON alone as a
 * baseline, reads it into two trees, and merges both into a fresh Reply. The medians are printed
 * as times and as ratios. Before that, MeasureLeaves compares two heap readings to get the memory
 * of one leaf.
 */
#include <malloc.h>
#include <rapidjson/reader.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

#include "bench/Timing.h"
#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "framework/databinding/Primitive.h"
#include "framework/databinding/Root.h"

namespace framework {
namespace {

class Member : public NodeOf<Member> {
public:
    static void Describe(NodeTable& table) {
        table.Add("id", &Member::id);
        table.Add("nm", &Member::name);
        table.Add("sc", &Member::score);
        table.Add("lvl", &Member::level);
        table.Add("look", &Member::look);
    }

    Leaf<std::int64_t> id;
    Leaf<Text> name;
    Leaf<std::int64_t> score;
    BufferedLeaf<std::int32_t> level;
    std::shared_ptr<Array<std::int64_t>> look;
};

class Members : public Map<std::int64_t, Member> {};
class Ranking : public Array<std::int64_t> {};
class Texts : public Map<std::string, Text> {};

class Reply : public NodeOf<Reply, Root> {
public:
    static void Describe(NodeTable& table) {
        table.Add("members", &Reply::members);
        table.Add("ranking", &Reply::ranking);
        table.Add("texts", &Reply::texts);
    }

    std::shared_ptr<Members> members;
    std::shared_ptr<Ranking> ranking;
    std::shared_ptr<Texts> texts;
};

constexpr int MEMBERS = 12'000;
// Counts id, nm, sc and lvl. The look array, the ranking and the texts are left out, so the report
// says 12,000 * 4 = 48,000 leaves.
constexpr int LEAVES_OF_A_MEMBER = 4;

std::string MakeReply() {
    std::string json = R"({"members":{)";
    for (int i = 0; i < MEMBERS; ++i) {
        const std::string id = std::to_string(7'200'000'000 + i);
        json += (i ? ",\"" : "\"") + id + R"(":{"id":)" + id + R"(,"nm":"Player of the north )" +
                std::to_string(i) + R"(","sc":)" + std::to_string(i * 7919) + R"(,"lvl":)" +
                std::to_string(i % 90) + R"(,"look":[10023,20991,30442,0,51200,60017,1]})";
    }
    json += R"(},"ranking":[)";
    // The steps of 13 make the first 924 entries name existing members, since 923 * 13 = 11,999 is
    // the last member's offset.
    for (int i = 0; i < 150'000; ++i) json += (i ? "," : "") + std::to_string(7'200'000'000 + i * 13);
    json += R"(],"texts":{)";
    // In a raw string the backslashes reach the JSON, so the parser has two escaped quotes to
    // decode in each text.
    for (int i = 0; i < 12'000; ++i)
        json +=
            (i ? ",\"T_KEY_" : "\"T_KEY_") + std::to_string(i) +
            R"(":"A line of text for a screen, as long as such lines are, with a \"word\" in quotes and a )"
            R"(second sentence that players read.")";
    return json + "}}";
}

void MeasureLeaves() {
    constexpr std::size_t COUNT = 100'000;
    // The vector gets its storage before the first heap reading, so the difference covers just the
    // leaves' own allocations.
    std::vector<Leaf<std::int64_t>> leaves(COUNT);
    const std::size_t before = mallinfo2().uordblks;
    for (auto& leaf : leaves) leaf = std::make_shared<Primitive<std::int64_t>>();
    std::printf("memory for each 64-bit leaf: %zu bytes\n", (mallinfo2().uordblks - before) / COUNT);
}

void Run() {
    constexpr int ROUNDS = 21;
    const std::string json = MakeReply();
    std::vector<double> plain, parse, first, second;
    for (int round = 0; round < ROUNDS; ++round) {
        plain.push_back(Milliseconds([&] {
            rapidjson::StringStream stream(json.c_str());
            // This handler accepts all events and does nothing with them, which leaves the cost of
            // scanning the text.
            rapidjson::BaseReaderHandler<> handler;
            if (rapidjson::Reader().Parse(stream, handler).IsError()) std::abort();
        }));
        // Both trees start out null in each round, so the timed read doesn't also free the
        // previous tree.
        std::shared_ptr<Reply> update, repeated;
        parse.push_back(Milliseconds([&] { update = ReadTree<Reply>(json); }));
        repeated = ReadTree<Reply>(json);
        // A new Reply in each round keeps the first merge a merge into an empty tree. The second
        // then meets values that are already there, so the two calls can't be swapped.
        Reply live;
        first.push_back(Milliseconds([&] { live.Update(*update); }));
        second.push_back(Milliseconds([&] { live.Update(*repeated); }));
    }
    const double base = Median(parse);
    std::printf("reply: %.1f MB, %d leaves\n", static_cast<double>(json.size()) / 1e6,
                MEMBERS * LEAVES_OF_A_MEMBER);
    std::printf("RapidJSON without building a tree: %.2f ms\n", Median(plain));
    std::printf("update tree: %.2f ms, ratio %.2f\n", base, base / Median(plain));
    std::printf("first merge: %.3f ms, %.3f of the parse time\n", Median(first), Median(first) / base);
    std::printf("second merge: %.3f ms, %.3f of the parse time\n", Median(second), Median(second) / base);
}

}  // namespace
}  // namespace framework

int main() {
    framework::MeasureLeaves();
    framework::Run();
}
