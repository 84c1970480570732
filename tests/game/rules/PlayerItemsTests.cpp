/*
 * Checks the player's skins, chests and season pass: what is listed, what can be claimed and what
 * counts as new. The tested classes read the model in the shared warehouse and are given the
 * settings, which remember such things as when the last new skin arrived. Each Receive merges a
 * partial update, so later steps build on earlier ones, and Wait moves server time on.
 */
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/PlayerChests.h"
#include "game/rules/PlayerInventory.h"
#include "game/rules/PlayerSeasonPass.h"
#include "tests/game/rules/SettingsFixture.h"

namespace game {
namespace {

using model::PlayerGender;
using model::SkinGroup;

class PlayerInventoryTests : public SettingsFixture {
protected:
    std::vector<std::uint64_t> Skins(SkinGroup group, bool disableStacking) const {
        std::vector<std::uint64_t> ids;
        for (const auto& skin : inventory.GetSkins(group, disableStacking, PlayerGender::Male))
            ids.push_back(ValueOf(skin->id));
        return ids;
    }

    PlayerInventory inventory{warehouse.Data(), *settings, &locator->EventsHub()};
};

TEST_F(PlayerInventoryTests, ListsSkinsThatThePlayerCanWear) {
    EXPECT_TRUE(Skins(SkinGroup::Mount, false).empty());
    Receive(R"({"ts":100,"player":{"horse":{"id":8,"ts":110}},
        "static_skins":[{"id":1,"t":2,"fm":1},{"id":2,"t":2,"fm":1},{"id":3,"t":2,"fm":1,"q":1},{"id":4,"t":2,"ff":1,"q":1},
                        {"id":7,"t":7,"fm":1,"q":1},{"id":8,"t":7,"fm":1,"q":1},{"id":9,"t":7,"fm":1,"q":1}],
        "player_skins":{"3":{"id":3,"c":3},"1":{"id":1,"c":1},"4":{"id":4,"c":1},"9":{"id":9,"c":0},
                        "8":{"id":8,"c":1},"50":{"id":50,"c":1}}})");
    using Ids = std::vector<std::uint64_t>;
    // Skin 3 has a q and a count of 3, and comes first; 1 and 2 have no q and are listed even if
    // not owned, as 2 is. Skin 4 is missing because it lacks fm, and 50 because it has no static
    // entry. Without stacking, 3 appears once per copy.
    EXPECT_EQ(Skins(SkinGroup::Hair, false), (Ids{3, 1, 2}));
    EXPECT_EQ(Skins(SkinGroup::Hair, true), (Ids{3, 3, 3, 1, 2}));
    EXPECT_EQ(Skins(SkinGroup::Mount, false), Ids{8});
    // Skin 8 has a count of 1 and is also the horse active until 110, which makes two entries.
    EXPECT_EQ(Skins(SkinGroup::Mount, true), (Ids{8, 8}));
    // An entry with a count of 0 is enough for HasSkin, though GetSkins leaves skin 9 out.
    EXPECT_TRUE(inventory.HasSkin(9));
    Wait(10);
    EXPECT_FALSE(inventory.IsMountActive(8));

    Receive(R"({"player_skins":{"3":{"id":3,"c":1000000}}})");
    EXPECT_LT(Skins(SkinGroup::Hair, true).size(), 200u) << "a wrong amount must not fill the list";
}

TEST_F(PlayerInventoryTests, NoticesNewSkins) {
    Receive(R"({"ts":100,"static_skins":[{"id":1,"t":2,"fm":1},{"id":3,"t":5,"fm":1,"q":1}]})");
    EXPECT_FALSE(inventory.IsSomethingNew()) << "every player has skin 1, and nobody owns skin 3 yet";

    Receive(R"({"player_skins":{"3":{"id":3,"c":1}}})");
    EXPECT_EQ(settings->newSkinTs.Get(), 100);
    EXPECT_TRUE(inventory.IsSomethingNew());
    EXPECT_FALSE(inventory.IsSomethingNew(PlayerGender::Female));
    EXPECT_TRUE(inventory.IsSomethingNew(std::array{SkinGroup::Armor}, PlayerGender::Male));
    EXPECT_FALSE(inventory.IsSomethingNew(std::array{SkinGroup::Hair}, PlayerGender::Male));
    inventory.MarkSkinAsSeen(3);
    inventory.MarkSkinAsSeen(0);
    EXPECT_FALSE(inventory.IsSomethingNew());

    Wait(10);
    Receive(R"({"player_skins":{"3":{"id":3,"c":2}}})");
    // A higher count of a skin already owned isn't an arrival, so the time stays at 100 although
    // it is now 110.
    EXPECT_EQ(settings->newSkinTs.Get(), 100);
    inventory.MarkAsNew(3);
    EXPECT_EQ(settings->newSkinTs.Get(), 110);
    EXPECT_TRUE(inventory.IsItNewSkin(3));
}

TEST_F(PlayerInventoryTests, SkinsCountAsNewOnlyIfTheyArrivedAfterTheLastVisit) {
    // NOW must equal the ts in the JSON below, since the cases are offsets from server time.
    constexpr std::int64_t NOW = 1'800'000'000, YEAR = 31'536'000;
    Receive(
        R"({"ts":1800000000,"static_skins":[{"id":3,"t":5,"fm":1,"q":1}],"player_skins":{"3":{"id":3,"c":1}}})");
    struct Case {
        std::int64_t arrived;
        std::int64_t seen;
        bool isNew;
    };
    // A skin is new if it arrived after the visit. A visit 9 seconds ahead of server time is still
    // believed, but one a year ahead is ignored, and so is an arrival a year ahead.
    for (const auto& [arrived, seen, isNew] :
         {Case{NOW - 5, 0, true}, Case{NOW - 5, NOW - 9, true}, Case{NOW - 5, NOW - 1, false},
          Case{NOW, NOW + 9, false},
          // One of the times was stored while the server's clock was wrong.
          Case{NOW - 5, NOW + YEAR, true}, Case{NOW + YEAR, NOW, false}}) {
        settings->newSkinTs.Set(arrived);
        EXPECT_EQ(inventory.HasNewSkinsSince(seen), isNew) << arrived - NOW << " " << seen - NOW;
    }
}

class PlayerChestsTests : public SettingsFixture {};

TEST_F(PlayerChestsTests, ChestsAreNewAgainEachDay) {
    PlayerChests chests(warehouse.Data(), *settings, &locator->EventsHub());
    EXPECT_TRUE(chests.Get().empty());
    Receive(R"({"ts":100,"player":{"lvl":5,"nj_ts":500},
        "static_chests":[{"id":1},{"id":2,"lvl":6},{"id":3,"lvl":5},{"id":4}],
        "season":{"chests":[{"id":3},{"id":2},{"id":1,"e":99},{"id":4,"s":100,"e":100},{"id":7}]}})");
    std::vector<std::int64_t> ids;
    for (const auto& chest : chests.Get()) ids.push_back(ValueOf(chest->id));
    // Chest 2 needs level 6 and the player has 5, chest 1 ended at 99, and 7 has no static entry.
    // Chest 4 starts and ends at 100, so both limits are inclusive. The order is that of the
    // season's list.
    EXPECT_EQ(ids, (std::vector<std::int64_t>{3, 4}));

    EXPECT_TRUE(chests.IsSomethingNew(1));
    EXPECT_FALSE(chests.IsSomethingNew(0));
    chests.MarkAsSeenAll();
    EXPECT_FALSE(chests.IsSomethingNew(1));
    // Chests stay seen while nj_ts is still 500; the change to 600 below makes them new again.
    Receive(R"({"player":{"lvl":5,"nj_ts":500}})");
    EXPECT_FALSE(chests.IsSomethingNew(1));
    Receive(R"({"player":{"lvl":5,"nj_ts":600}})");
    EXPECT_TRUE(chests.IsSomethingNew(1));
}

class PlayerSeasonPassTests : public SettingsFixture {
protected:
    void ReceivePoints(int points) {
        Receive(R"({"player":{"spass":{"pts":)" + std::to_string(points) + "}}}");
    }
    /// Does what the pass screen does when it opens.
    void OpenPass() {
        settings->seasonPassPanelSeenTs.Set(warehouse.Data().GetServerTime());
        const auto last = pass.GetLastToClaim(false);
        settings->seasonPassLastReachedMilestoneNo.Set(last ? last->no : 0);
    }
    // The tiers in these tests are numbered from 1, so 0 can stand for no tier.
    static int No(const PlayerSeasonPass::Tier& tier) { return tier ? tier->no : 0; }

    PlayerSeasonPass pass{warehouse.Data(), *settings, &locator->EventsHub()};
};

TEST_F(PlayerSeasonPassTests, ReachedTiersCanBeClaimed) {
    EXPECT_EQ(pass.GetFirstToReach(), nullptr);
    Receive(R"({"ts":1000,"season":{"no":2},"static_seasonpasses":[{"no":1,"season_no":1,"pts":1},
        {"no":1,"season_no":2,"pts":50},{"no":2,"season_no":2,"pts":100},{"no":3,"season_no":2,"pts":150}],
        "player":{"spass":{"pts":100,"tkn_n":0,"tkn_p":0,"ex":1010}}})");
    // 100 points reach the tiers at 50 and at exactly 100, but not the one at 150.
    EXPECT_EQ(No(pass.GetFirstToClaim(false)), 1);
    EXPECT_EQ(No(pass.GetLastToClaim(false)), 2);
    EXPECT_EQ(No(pass.GetFirstToReach()), 3);

    auto& data = *warehouse.Data().player->seasonPassData;
    data.SetAsTaken(1, false);
    data.SetAsTaken(2, false);
    data.SetAsTaken(1, true);
    EXPECT_EQ(pass.GetFirstToClaim(false), nullptr);
    EXPECT_EQ(No(pass.GetFirstToClaim(true)), 2);
    Wait(10);
    EXPECT_FALSE(pass.AnyTierCanBeClaimed()) << "the premium pass has ended";
    ReceivePoints(150);
    // All three tiers are now reached, and the last one is returned rather than null.
    EXPECT_EQ(No(pass.GetFirstToReach()), 3);
}

TEST_F(PlayerSeasonPassTests, BadgeIsResetIfASeasonBeganWhileTheGameWasClosed) {
    // When the pass was last opened, in an earlier run of the game, tier 2 was the last that could be
    // claimed.
    settings->seasonPassLastReachedMilestoneNo.Set(2);
    Receive(R"({"ts":1000,"season":{"no":2},"static_seasonpasses":[{"no":1,"season_no":2,"pts":50},
        {"no":2,"season_no":2,"pts":100}],"player":{"spass":{"pts":0}}})");
    // 60 points reach only tier 1. The stored 2 would hide it, so it must have been dropped when
    // the pass was received with 0 points.
    ReceivePoints(60);
    EXPECT_TRUE(pass.ShouldShowBadge());
    OpenPass();
    Wait(5);
    ReceivePoints(70);
    EXPECT_FALSE(pass.ShouldShowBadge());
    ReceivePoints(100);
    EXPECT_TRUE(pass.ShouldShowBadge());
}

TEST_F(PlayerSeasonPassTests, BadgeIsShownOnlyForNewTiers) {
    Receive(R"({"ts":1000,"season":{"no":2},"static_seasonpasses":[{"no":1,"season_no":2,"pts":50},
        {"no":2,"season_no":2,"pts":100}],"player":{"spass":{"pts":60}}})");
    EXPECT_FALSE(pass.ShouldShowBadge()) << "the first known points aren't a change";
    ReceivePoints(70);
    EXPECT_TRUE(pass.ShouldShowBadge());
    OpenPass();
    EXPECT_FALSE(pass.ShouldShowBadge());
    // Moves server time past the moment stored by OpenPass, so that the next points arrive later
    // than the visit.
    Wait(5);
    ReceivePoints(80);
    EXPECT_FALSE(pass.ShouldShowBadge()) << "no further tier is reached";
    ReceivePoints(100);
    EXPECT_TRUE(pass.ShouldShowBadge());
    OpenPass();
    Wait(5);

    // The season number in the tree stays 2; the drop from 100 to 55 points is the only sign. It
    // resets the stored tier, so tier 1, at 50 points, counts as newly reached.
    ReceivePoints(55);
    EXPECT_EQ(settings->seasonPassLastReachedMilestoneNo.Get(), 0);
    EXPECT_TRUE(pass.ShouldShowBadge()) << "a new season has begun";
    OpenPass();
    Wait(5);
    Receive(R"({"player":{"id":2,"spass":{"pts":90}}})");
    EXPECT_FALSE(pass.ShouldShowBadge()) << "another account's points aren't a change";

    settings->seasonPassPanelSeenTs.Set(1'800'000'000'000);
    ReceivePoints(100);
    EXPECT_TRUE(pass.ShouldShowBadge()) << "the server's clock was wrong when the pass was opened";
}

}  // namespace
}  // namespace game
