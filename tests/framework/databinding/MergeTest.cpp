/*
 * Merges parsed replies into one live tree and checks what changed, what stayed and what was
 * counted. Replies are parsed into trees of their own, then absorbed by Update on the live tree.
 * Shared pointers copied before a merge are compared with the members afterwards, which tells a
 * node changed in place from a replaced one. The last test parses on two threads but merges on
 * one.
 */
#include <gtest/gtest.h>

#include <mutex>
#include <thread>

#include "tests/framework/databinding/ToyTree.h"

namespace framework::test {
namespace {

// Returns the keys in the map's own iteration order, so comparing the result with a list checks
// order as well as content.
template <class TMap>
std::vector<std::int64_t> Keys(const TMap& map) {
    std::vector<std::int64_t> keys;
    for (const auto& [key, value] : map.Value()) keys.push_back(key);
    return keys;
}

using Ids = std::vector<std::int64_t>;

class Merge : public testing::Test {
protected:
    void Receive(std::string_view json) { ASSERT_TRUE(live.Update(*ReadTree<Tree>(json))); }

    // Compares nodes by address. std::get throws if an updated entry holds something other than a
    // Bridge, so call this only when nodes are expected.
    std::vector<const Bridge*> UpdatedNodes() const {
        std::vector<const Bridge*> nodes;
        for (const auto& updated : live.GetLastUpdated())
            nodes.push_back(std::get<std::shared_ptr<Bridge>>(updated).get());
        return nodes;
    }

    Tree live;
};

TEST_F(Merge, UpdatesNodesInPlaceAndSetsUpdateNumbers) {
    Receive(
        R"({"player":{"id":7,"nm":"Ann","xp":10,"title":"Sir","wins":3,"expires":90,"duel":[1,2]},"ts":5})");
    const auto player = live.player;
    const auto xp = player->xp;
    const auto timestamp = live.timestamp;
    // Creating the player doesn't count as an update of it: OnUpdate has not run, although the
    // update number is already 1.
    EXPECT_EQ(player->updates, 0);
    EXPECT_EQ(player->UpdateNumber(), 1);
    EXPECT_EQ(player->duel->opponent, 2);
    EXPECT_EQ(xp->Previous(), 0);

    // A client-side field is reset by the next merge, as the check for false below shows.
    player->isSeen = true;
    // Absent fields behave differently by kind. The leaf name and the text title stay, the plain
    // number wins falls back to 0, and expires keeps 90 because it is registered with
    // KeepFirstValue. The shorter duel list sets the attacker to 3 and the opponent to 0.
    Receive(R"({"player":{"xp":12,"duel":[3]}})");
    EXPECT_EQ(live.player, player);
    EXPECT_EQ(player->xp, xp);
    EXPECT_EQ(xp->Value(), 12);
    EXPECT_EQ(xp->Previous(), 10);
    EXPECT_EQ(*player->name->Value(), "Ann");
    EXPECT_EQ(player->title, "Sir");
    EXPECT_EQ(player->wins, 0);
    EXPECT_EQ(player->expires, 90);
    EXPECT_FALSE(player->isSeen);
    EXPECT_EQ(player->duel->attacker, 3);
    EXPECT_EQ(player->duel->opponent, 0);
    EXPECT_EQ(player->updates, 1);
    // Only the player is listed, although its duel changed too.
    EXPECT_EQ(UpdatedNodes(), std::vector<const Bridge*>{player.get()});
    EXPECT_EQ(live.UpdateNumber(), 2);
    EXPECT_EQ(player->UpdateNumber(), 2);
    // The leaf stays at 1 although both replies carry xp, while the player that holds it is at 2.
    EXPECT_EQ(xp->UpdateNumber(), 1);
    EXPECT_EQ(timestamp->UpdateNumber(), 1);
}

TEST_F(Merge, IgnoresANodeOfAnotherClass) {
    Receive(R"({"player":{"wins":3}})");
    Tree update;
    // A Boss is a Hero, so the pointer fits the field, but the live player was created as a plain
    // Hero. The merge still succeeds and leaves that player alone.
    update.player = std::make_shared<Boss>();
    ASSERT_TRUE(live.Update(update));
    EXPECT_EQ(live.player->wins, 3);
    EXPECT_TRUE(UpdatedNodes().empty());
}

TEST_F(Merge, ReplacesArraysAndClearsOldElements) {
    Receive(R"({"online":[1,2],"heroes":[{"id":1},{"id":2}]})");
    const auto first = live.heroes->Value()[0];
    const auto online = live.online;
    // Null elements and those with del 1 are dropped, but del 2 doesn't delete. Heroes 3 and 5
    // remain, so index 1 holds id 5.
    Receive(R"({"online":null,"heroes":[{"id":3},{"id":4,"del":1},null,{"id":5,"del":2}]})");
    EXPECT_EQ(live.online, online);
    EXPECT_TRUE(online->Value().empty());
    ASSERT_EQ(live.heroes->Value().size(), 2u);
    EXPECT_EQ(live.heroes->Value()[1]->id->Value(), 5);
    // The replaced element is emptied as well, so anyone who still holds it sees 0 rather than the
    // old id 1.
    EXPECT_EQ(first->id->Value(), 0);
    // Updating an array from itself must not clear the elements that it is about to take over.
    EXPECT_TRUE(live.heroes->Update(*live.heroes));
    EXPECT_EQ(live.heroes->Value()[0]->id->Value(), 3);
}

TEST_F(Merge, MergesMapsByKey) {
    Receive(R"({"guilds":{"9":{"nm":"Nine"},"1":{"nm":"One"}},"texts":{"A":"a","B":"b"}})");
    const auto nine = *live.guilds->Find(9);
    const auto one = *live.guilds->Find(1);
    // The map starts as 9, 1. Key 9 is merged in place, 1 is removed, 5 is appended, and neither
    // the deletion of the unknown key 4 nor the null for 3 adds an entry. That leaves 9, 5.
    Receive(
        R"({"guilds":{"5":{},"9":{"nm":"Ten"},"1":{"del":1},"4":{"del":1},"3":null},"texts":{"B":null}})");
    EXPECT_EQ(Keys(*live.guilds), (Ids{9, 5}));
    EXPECT_EQ(*live.guilds->Find(9), nine);
    EXPECT_EQ(*nine->name->Value(), "Ten");
    EXPECT_EQ(one->name->Value(), std::nullopt);
    ASSERT_EQ(live.guilds->GetLastUpdated().size(), 2u);
    // Updated entries follow the order of the reply, where 5 comes before 9, and not the order of
    // the map. The removed key isn't among them.
    EXPECT_EQ(live.guilds->GetLastUpdated()[1].first, 9);
    EXPECT_EQ(*live.texts->Find("A"), "a");
    // In a map of texts null is a value, so the key B stays and holds nothing.
    EXPECT_EQ(*live.texts->Find("B"), std::nullopt);

    // Null empties an array but leaves a map as it is.
    Receive(R"({"guilds":null})");
    EXPECT_EQ(live.guilds->Value().Count(), 2u);
}

TEST_F(Merge, DoesNotAddNodesMarkedAsDeleted) {
    // Covers containers that the first reply creates: an array, a map keyed from an array, a map,
    // and a map inside a new realm.
    Receive(R"({"heroes":[{"id":1,"del":1},{"id":2}],"fighters":[{"id":3},{"id":4,"del":1}],
                "guilds":{"5":{"del":1},"6":{}},"realms":{"1":{"guilds":{"7":{"del":1},"8":{}}}}})");
    ASSERT_EQ(live.heroes->Value().size(), 1u);
    EXPECT_EQ(live.heroes->Value()[0]->id->Value(), 2);
    EXPECT_EQ(Keys(*live.fighters), Ids{3});
    EXPECT_EQ(Keys(*live.guilds), Ids{6});
    EXPECT_EQ(live.guilds->GetLastUpdated().size(), 1u);
    EXPECT_EQ(Keys(*live.realms->Get(1)->guilds), Ids{8});

    Receive(R"({"realms":{"2":{"guilds":{"7":{"del":1},"8":{}}}}})");
    EXPECT_EQ(Keys(*live.realms->Get(2)->guilds), Ids{8}) << "in a new entry of an existing map";
}

TEST_F(Merge, MapMarkedForClearingIsClearedByTheNextUpdateIfItsKeysDiffer) {
    // Key 2 comes twice, and the later element decides: wins is 4.
    Receive(R"({"fighters":[{"id":1},{"id":2,"wins":1},{"id":2,"wins":4}]})");
    const auto first = *live.fighters->Find(1);
    EXPECT_EQ((*live.fighters->Find(2))->wins, 4);
    // The rows build on each other. Row 1 has the same keys in another order, so nothing is
    // cleared. Row 2 isn't flagged and adds 3. Row 3 lacks key 2, so the map is rebuilt as 3, 1
    // with a new node for 1. Without the flag an empty list changes nothing; with it, the map ends
    // up empty.
    const struct {
        const char* json;
        bool isFlagged;
        Ids keys;
        bool isFirstKept;
    } CASES[] = {
        {R"({"fighters":[{"id":2},{"id":1}]})", true, {1, 2}, true},
        {R"({"fighters":[{"id":3}]})", false, {1, 2, 3}, true},
        {R"({"fighters":[{"id":3},{"id":1}]})", true, {3, 1}, false},
        {R"({"fighters":[]})", false, {3, 1}, false},
        {R"({"fighters":[]})", true, {}, false},
    };
    for (const auto& c : CASES) {
        live.fighters->clearWhenKeysAreDifferentOnce = c.isFlagged;
        Receive(c.json);
        EXPECT_EQ(Keys(*live.fighters), c.keys) << c.json;
        const auto* const now = live.fighters->Find(1);
        EXPECT_EQ(now && *now == first, c.isFirstKept) << c.json;
        // The flag is used up by one update, even in row 1, where equal keys mean that nothing is
        // cleared.
        EXPECT_FALSE(live.fighters->clearWhenKeysAreDifferentOnce);
    }
}

TEST_F(Merge, ClearsNodesInPlace) {
    Receive(
        R"({"player":{"nm":"Ann","title":"Sir","expires":4},"online":[1],"guilds":{"1":{}},"boss":{"rage":3}})");
    const auto player = live.player;
    live.Clear();
    EXPECT_EQ(live.player, player);
    EXPECT_EQ(player->name->Value(), std::nullopt);
    EXPECT_EQ(player->title, std::nullopt);
    // KeepFirstValue protects a field from Clear too.
    EXPECT_EQ(player->expires, 4);
    EXPECT_EQ(live.boss->rage->Value(), 0);
    EXPECT_TRUE(live.online->Value().empty());
    EXPECT_TRUE(live.guilds->Value().IsEmpty());
    // Clearing isn't counted as an update.
    EXPECT_EQ(live.UpdateNumber(), 1);
}

TEST_F(Merge, LeafConvertsValuesOfOtherTypes) {
    Primitive<std::int64_t> leaf;
    EXPECT_TRUE(leaf.Update("12"));
    EXPECT_EQ(leaf.Value(), 12);
    EXPECT_FALSE(leaf.Update("twelve"));
    EXPECT_FALSE(leaf.Update(nullptr));
    Primitive<std::int32_t> narrow;
    // The source may be another leaf. It still holds 12 here, since the two refused updates left
    // it alone.
    EXPECT_TRUE(narrow.Update(leaf));
    // 2^40 doesn't fit into 32 bits, so it is refused and 12 stays.
    EXPECT_FALSE(narrow.Update(std::int64_t{1} << 40));
    EXPECT_EQ(narrow.Value(), 12);
}

TEST_F(Merge, MergesTreesReadOnOtherThreads) {
    constexpr int REPLIES = 300;
    std::mutex mutex;
    std::vector<std::shared_ptr<Tree>> queue;
    std::vector<std::thread> readers;
    for (int reader = 0; reader < 2; ++reader)
        readers.emplace_back([&, reader] {
            for (int i = 0; i < REPLIES; ++i) {
                // Reader 0 uses the ids 0 to 299 and reader 1 uses 300 to 599. No key repeats, so
                // the maps must end with 600 entries.
                const std::string id = std::to_string(reader * REPLIES + i);
                auto update =
                    ReadTree<Tree>(R"({"player":{"xp":1},"guilds":{")" + id + R"(":{"nm":"G"}},"online":[)" +
                                   id + R"(],"fighters":[{"id":)" + id + "}]}");
                // Locks only after parsing, so that both threads can really parse at the same
                // time.
                const std::scoped_lock lock(mutex);
                queue.push_back(std::move(update));
            }
        });
    for (int merged = 0; merged < 2 * REPLIES;) {
        std::vector<std::shared_ptr<Tree>> arrived;
        {
            const std::scoped_lock lock(mutex);
            // Takes the whole queue at once, so the merging below runs without the lock and on
            // this thread alone.
            arrived.swap(queue);
        }
        for (const auto& update : arrived) live.Update(*update);
        merged += static_cast<int>(arrived.size());
    }
    for (std::thread& reader : readers) reader.join();
    EXPECT_EQ(live.UpdateNumber(), 2 * REPLIES);
    EXPECT_EQ(live.guilds->Value().Count(), 2u * REPLIES);
    EXPECT_EQ(live.fighters->Value().Count(), 2u * REPLIES);
}

}  // namespace
}  // namespace framework::test
