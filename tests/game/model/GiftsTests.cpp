/*
 * Checks how gifts are sorted into lists, expire and turn into reward items, and how a gift that
 * reports a battle picks the player's side. The tests read gifts straight from JSON without
 * services, and pass the current time and the player's guild in as arguments. Several of them
 * change the same collection step by step, so later expectations depend on earlier updates and
 * removals.
 */
#include "game/model/Gifts.h"

#include "framework/databinding/Root.h"
#include "game/model/GiftDetails.h"

namespace game::model {
namespace {

using framework::ReadTree;
using Ids = std::vector<std::int64_t>;

Ids IdsOf(const Gifts::List& gifts) {
    Ids ids;
    for (const auto& gift : gifts) ids.push_back(gift->id);
    return ids;
}

// Gifts are ordered by time and, at equal times, by the higher id, which puts 3 before 1. Battle
// gifts and hidden ones have lists of their own, so the newest ordinary gift is 3 although 2, 4
// and 6 are later.
TEST(GiftNodesTest, ListsShowTheNewestFirst) {
    const auto gifts = ReadTree<Gifts>(R"({
        "1":{"ts":10,"layout":1}, "2":{"ts":20,"layout":2}, "3":{"ts":10,"layout":6},
        "4":{"ts":30,"layout":8,"type":1}, "5":{"ts":5,"layout":8,"type":8}, "6":{"ts":40,"layout":8}})");
    EXPECT_EQ(IdsOf(gifts->GetGifts()), (Ids{3, 1, 5}));
    EXPECT_EQ(gifts->GetNewestGift()->id, 3);
    EXPECT_EQ(IdsOf(gifts->GetBattleGifts()), Ids{2});
    EXPECT_EQ(IdsOf(gifts->GetAllHiddenGifts(Gift::Group::SeasonRank)), (Ids{6, 4}));
    EXPECT_EQ(gifts->GetFirstHiddenGift(Gift::Group::League), nullptr);
    EXPECT_EQ(gifts->Get(5)->GetGroup(), Gift::Group::ShieldLost);
    // The given time itself is excluded: gift 5 from second 5 is not new, and nothing in the
    // ordinary list is newer than 10.
    EXPECT_EQ(IdsOf(gifts->GetNewGifts(5)), (Ids{3, 1}));
    EXPECT_EQ(gifts->GetUnseenGiftsCount(10), 0);
    EXPECT_EQ(gifts->GetGiftsToClaimCount(), 2);

    // The merge adds gift 7 and deletes gift 3, so the lists must be formed anew. A gift without a
    // layout is an ordinary one.
    gifts->Update(*ReadTree<Gifts>(R"({"7":{"ts":50},"3":{"del":1}})"));
    EXPECT_EQ(IdsOf(gifts->GetGifts()), (Ids{7, 1, 5}));
    gifts->Clear();
    EXPECT_EQ(gifts->GetNewestGift(), nullptr);
}

TEST(GiftNodesTest, ListStaysValidWhileGiftsAreRemoved) {
    const auto gifts = ReadTree<Gifts>(R"({"1":{"ts":10},"2":{"ts":20},"3":{"ts":30}})");
    // Removing a gift must not change the list that this loop is walking through.
    for (const auto& gift : gifts->GetGifts()) gifts->Remove(gift->id);
    EXPECT_TRUE(gifts->GetGifts().empty());
}

// A collection that has never received data is not loaded, which differs from a server reply
// without gifts. The state also has to pass through Update, although there is no gift to merge.
TEST(GiftNodesTest, EveryKindOfEmptyResponseCountsAsLoaded) {
    const auto known = std::make_shared<Gifts>();
    EXPECT_FALSE(known->IsLoaded());
    for (const char* const none : {"{}", "null", "[]"}) {
        const auto gifts = ReadTree<Gifts>(none);
        EXPECT_TRUE(gifts->IsLoaded()) << none;
        known->Clear();
        known->Update(*gifts);
        EXPECT_TRUE(known->IsLoaded()) << none;
    }
}

TEST(GiftNodesTest, OnlyGiftsWithAnEndExpire) {
    const auto gifts = ReadTree<Gifts>(R"({
        "1":{"expts":1000,"layout":1}, "2":{"expts":87402,"layout":1}, "3":{"layout":1},
        "0":{"expts":1000}, "-3":{"expts":1000}, "4":{"expts":87401,"layout":1}})");
    EXPECT_EQ(gifts->GetGiftsExpireSoonCount(1000), 2);
    // Gifts are removed two seconds before their end: 1000 is still kept at 997 and goes at 998.
    // The result says whether something was removed, so the repeated call returns false.
    EXPECT_FALSE(gifts->RemoveExpired(997));
    EXPECT_EQ(gifts->GetGifts().size(), 6u);
    EXPECT_TRUE(gifts->RemoveExpired(998));
    EXPECT_FALSE(gifts->RemoveExpired(998));
    // Gifts 0 and -3 had the same end as gift 1 but stay, because only positive ids expire.
    // Without times, the order is by id alone.
    EXPECT_EQ(IdsOf(gifts->GetGifts()), (Ids{4, 3, 2, 0, -3}));
}

// For guild 7 both guilds and scores are swapped, and 12 against 10 is a win. Without a guild the
// stored order is kept, and a guild that did not take part has not won.
TEST(GiftNodesTest, BattleReportListsThePlayersGuildFirst) {
    const auto report = ReadTree<Gift>(R"({"g1":5,"g2":7,"r1":10,"r2":12})");
    const struct {
        std::optional<std::int64_t> me;
        Ids sides;
        bool hasWon;
    } CASES[] = {{7, {7, 5, 12, 10}, true}, {5, {5, 7, 10, 12}, false}, {{}, {5, 7, 10, 12}, false}};
    for (const auto& c : CASES) {
        EXPECT_EQ((Ids{report->GetGuild1(c.me), report->GetGuild2(c.me), report->GetScore1(c.me),
                       report->GetScore2(c.me)}),
                  c.sides);
        EXPECT_EQ(report->GetBattleResult(c.me.value_or(9)), c.hasWon);
    }
}

// The rewards tell for whom the player fought: with a real "WinBattle" reward it was the winner,
// otherwise the loser. In the third report that reward is 0 and guild 5 won by 6 to 3, so the
// player's guild was 7.
TEST(GiftNodesTest, BattleReportKeepsItsSideAfterAChangeOfGuilds) {
    // `sides` has the guilds and then their scores. The guild for which the player fought comes first.
    const struct {
        const char* report;
        Ids sides;
    } CASES[] = {
        {R"({"g1":5,"g2":7,"r1":3,"r2":6,"details":{"Battle":{"xp":1},"WinBattle":{"xp":4}}})", {7, 5, 6, 3}},
        {R"({"g1":7,"g2":5,"r1":6,"r2":3,"details":{"Battle":{"xp":1},"WinBattle":{"xp":4}}})", {7, 5, 6, 3}},
        {R"({"g1":5,"g2":7,"r1":6,"r2":3,"details":{"Battle":{"xp":1},"WinBattle":{"xp":0}}})", {7, 5, 3, 6}},
        {R"({"g1":7,"g2":5,"r1":3,"r2":6,"details":{"Battle":{"xp":1}}})", {7, 5, 3, 6}}};
    for (const auto& c : CASES) {
        const auto report = ReadTree<Gift>(c.report);
        const auto seenBy = [&report](std::int64_t me) {
            return Ids{report->GetGuild1(me), report->GetGuild2(me), report->GetScore1(me),
                       report->GetScore2(me)};
        };
        EXPECT_EQ(seenBy(7), c.sides) << c.report;
        EXPECT_EQ(seenBy(9), c.sides) << c.report << " after a change of guilds";
        // After a win, the rewards count even more than the current guild, so 7 stays first for
        // someone who is now in guild 5.
        if (report->details->winBattle && report->details->winBattle->HasAnyRewards())
            EXPECT_EQ(seenBy(5), c.sides) << c.report << " after joining the enemy";
    }
}

// A skin id of 0 adds nothing, and neither does type 8 here, so three items remain. Each cast to a
// reference throws if the item has another type.
TEST(GiftNodesTest, RewardItemsListSkinsBeforeAmounts) {
    const auto gift =
        ReadTree<Gift>(R"({"skin1":0,"skin2":44,"type":8,"cnt":3,"type2":6,"cnt2":9,"type3":11,"cnt3":2})");
    const ItemConfigs items = gift->GetRewardItems();
    ASSERT_EQ(items.size(), 3u);
    EXPECT_EQ(dynamic_cast<const SkinItemConfig&>(*items[0]).id, 44u);
    EXPECT_EQ(dynamic_cast<const AttackPointsItemConfig&>(*items[1]).amount, 9u);
    EXPECT_EQ(dynamic_cast<const GemItemConfig&>(*items[2]).amount, 2u);
    EXPECT_TRUE(gift->HasAttackPoints());

    const auto details = ReadTree<GiftDetails>(R"({"Tank":{"xp":0,"spass":1},"Line1st":{"en":0}})");
    // GetAll leaves null for achievements that are not in the JSON. GetAllOrDefaults fills these
    // gaps, so the loop below can use each entry without a check.
    EXPECT_EQ(details->GetAll()[0], nullptr);
    std::string achievements;
    // Only "Tank" has a value other than 0, so exactly one tag is collected. An entry that is
    // present but holds zeros is no reward.
    for (const auto& reward : details->GetAllOrDefaults())
        if (reward->HasAnyRewards()) achievements += reward->TypeTag();
    EXPECT_EQ(achievements, "T_CHARGER");
}

}  // namespace
}  // namespace game::model
