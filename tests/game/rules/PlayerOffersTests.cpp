/*
 * Checks how the lists of offers follow the game's state: grouping, order, replacement, expiry and
 * what counts as new. The tests pass JSON to Receive, which merges it and delivers its events, and
 * then compare the lists as short strings of ids. Game time starts at the "ts" of an update and
 * moves on by Wait, one second per step. Start builds the offers on the fixture's warehouse and
 * settings, and a test that calls it again simulates the next run of the game.
 */
#include "game/rules/PlayerOffers.h"

#include "tests/game/rules/SettingsFixture.h"

namespace game {
namespace {

class PlayerOffersTests : public SettingsFixture {
protected:
    PlayerOffersTests() { Start(); }

    void Start() {
        // The old object was built on the settings that OpenSettings is about to destroy, so it
        // has to go first. The warehouse is kept, which is why tests clear it themselves before a
        // restart.
        offers.reset();
        OpenSettings();
        offers.emplace(warehouse.Data(), *settings, &locator->EventsHub());
    }

    /// Lists the ids as in "1 2>7", where 7 is the `ReplacedOffer` of offer 2.
    template <class TItem>
    static std::string Ids(const std::vector<TItem>& items) {
        std::string text;
        for (const TItem& item : items) {
            if (!text.empty()) text += " ";
            text += std::to_string(item->Id());
            if (item->ReplacedOffer()) text += ">" + std::to_string(item->ReplacedOffer()->id);
        }
        return text;
    }
    // Same format as Ids, but energy products name what they replace through ReplacedProduct. In
    // "1 2>3 5", product 2 is listed in place of product 3.
    std::string Energy() {
        std::string text;
        for (const auto& item : offers->energyOffers.Get()) {
            if (!text.empty()) text += " ";
            text += std::to_string(item->Id());
            if (const auto* const replaced = item->ReplacedProduct())
                text += ">" + std::to_string(ValueOf(replaced->id));
        }
        return text;
    }

    // Optional, so that a test can destroy or rebuild it. As a member of the derived class it is
    // destroyed before the warehouse and settings of the fixture.
    std::optional<PlayerOffers> offers;
};

TEST_F(PlayerOffersTests, OffersAreGroupedByKind) {
    // Lists that a case leaves out must be empty, so an offer that also turns up in a wrong list
    // makes the case fail.
    struct Case {
        std::string_view what;
        std::string_view offers;
        std::string_view gems;
        std::string_view free = "";
        std::string_view special = "";
        std::string_view flash = "";
        std::string_view chain = "";
    };
    // All cases run at time 100. In the first, offer 2 ended at 99 and offer 3 has used up its
    // limit with 2 of 2. Offer 4 shows that -1 means no end and no limit, and offer 5 has one
    // second and one purchase left. A promotion hides the pack it replaces but keeps its own
    // position: 2, 3, 1 becomes "3 1>2".
    constexpr Case CASES[] = {
        {"packs", R"("1":{"typ":"Gem"},"2":{"typ":"Gem","exp":99},"3":{"typ":"Gem","lim":2,"cnt":2},
                     "4":{"typ":"Gem","exp":-1,"lim":-1,"cnt":5},"5":{"typ":"Gem","exp":101,"lim":2,"cnt":1})",
         "1 4 5"},
        {"free packs are listed even if they are taken",
         R"("1":{"typ":"DailyFree","lim":1,"cnt":1},"2":{"typ":"DailyFree","exp":5})", "", "1"},
        {"a promotion before its pack",
         R"("1":{"typ":"PromoSeasonAll","repl":2},"2":{"typ":"Gem"},"3":{"typ":"Gem"})", "1>2 3"},
        {"a promotion after its pack",
         R"("2":{"typ":"Gem"},"3":{"typ":"Gem"},"1":{"typ":"PromoRandomOne","repl":2})", "3 1>2"},
        {"a pack that has ended", R"("1":{"typ":"PromoSeasonAll","repl":2},"2":{"typ":"Gem","exp":50})",
         "1>2"},
        {"promotions that replace nothing, or a missing offer",
         R"("1":{"typ":"PromoSeasonAll","repl":0},"2":{"typ":"PromoSeasonAll","repl":9000000000},"3":{"typ":"PromoRandomOne"})",
         "", "", "1 3"},
        {"others", R"("1":{"typ":"FlashSale","repl":4},"2":{"typ":"PromoSeasonAllPack"},"3":{"typ":"Chain"},
                      "4":{"typ":"SeasonPass"},"5":{},"6":{"typ":"Chain","exp":1},"7":{"typ":"Flash","lim":1,"cnt":1})",
         "", "", "", "1>4 2", "3"},
    };
    for (const Case& c : CASES) {
        // Updates are merged and the cases reuse ids, so offers of the previous case would
        // otherwise remain.
        warehouse.ClearAllData();
        Receive(R"({"ts":100,"offers":{)" + std::string(c.offers) + "}}");
        EXPECT_EQ(Ids(offers->gemOffers.Get()), c.gems) << c.what;
        EXPECT_EQ(Ids(offers->gemOffers.GetFreeOffers()), c.free) << c.what;
        EXPECT_EQ(Ids(offers->specialOffers.Get()), c.special) << c.what;
        EXPECT_EQ(Ids(offers->flashOffers.Get()), c.flash) << c.what;
        EXPECT_EQ(Ids(offers->chainOffers.Get()), c.chain) << c.what;
    }
    // The offers of the last case are still loaded. The season pass has a getter of its own, and
    // GetOffer doesn't find it.
    EXPECT_EQ(offers->GetSeasonPassOffer()->Id(), 4);
    EXPECT_EQ(offers->GetOffer(3)->Id(), 3);
    EXPECT_EQ(offers->GetOffer(4), nullptr);
}

TEST_F(PlayerOffersTests, ShopListsTheCheapestOffersFirst) {
    Receive(R"({"ts":100,"offers":{"1":{"typ":"Chain","pr":5},"2":{"typ":"Flash","pr":5,"featured":1},
                "3":{"typ":"PromoSeasonAll","pr":5},"4":{"typ":"Chain","pr":1}}})");
    // Offer 4 costs 1 and leads. The others all cost 5 and come as special, flash, chain, not in
    // the order in which they arrived. Passing false leaves out offer 2, the featured one.
    EXPECT_EQ(Ids(offers->GetShopSpecialOffers(true)), "4 3 2 1");
    EXPECT_EQ(Ids(offers->GetShopSpecialOffers(false)), "4 3 1");
    EXPECT_EQ(Ids(offers->GetFeaturedOffers()), "2");
}

TEST_F(PlayerOffersTests, OffersAreRemovedWhenTheyEnd) {
    // Reads the list while it is empty, so that the next check also proves that an update
    // refreshes a list that has been read before.
    EXPECT_EQ(Ids(offers->flashOffers.Get()), "");
    Receive(
        R"({"ts":100,"offers":{"1":{"typ":"Flash","exp":110},"2":{"typ":"Flash","exp":105},"3":{"typ":"Flash"}}})");
    EXPECT_EQ(Ids(offers->flashOffers.Get()), "1 2 3");
    // A jump of the wall clock by three days must not end an offer. After the waits below the time
    // is 104, 106 and 111, which passes the end of offer 2 at 105 and then that of offer 1 at 110.
    time.SetWall(time.WallNow() + std::chrono::days(3));
    Wait(4);
    EXPECT_EQ(Ids(offers->flashOffers.Get()), "1 2 3");
    Wait(2);
    EXPECT_EQ(Ids(offers->flashOffers.Get()), "1 3");
    Wait(5);
    EXPECT_EQ(Ids(offers->flashOffers.Get()), "3");

    Receive(R"({"offers":{"4":{"typ":"Flash","exp":120}}})");
    EXPECT_EQ(Ids(offers->flashOffers.Get()), "3 4");
    // Offer 4 would end at 120. Waiting until 131 without the object checks that nothing planned
    // for that moment still reaches it.
    offers.reset();
    Wait(20);
}

TEST_F(PlayerOffersTests, OffersAreUpToDateInARequestsCallback) {
    Receive(R"({"ts":100,"offers":{"1":{"typ":"Gem","pr":5},"2":{"typ":"Gem","pr":6}}})");
    const auto gone = offers->GetOffer(1);
    EXPECT_EQ(gone->Price(), 5);

    std::string seen;
    // Runs after the merge but before the events are delivered, so the lists must not depend on
    // those events to be current. The handle `gone` stays usable, but has no data and answers
    // every question with no.
    onResponse = [&] {
        seen = Ids(offers->gemOffers.Get());
        EXPECT_EQ(offers->GetOffer(1), nullptr);
        EXPECT_EQ(gone->Data(), nullptr);
        EXPECT_FALSE(gone->IsFree() || gone->IsActive(100) || gone->CanBeBought());
        EXPECT_TRUE(gone->GetRewards().empty());
    };
    Receive(R"({"req_id":5,"offers":{"1":{"del":1},"3":{"typ":"Gem"}}})");
    EXPECT_EQ(seen, "2 3");
    // The callback refers to local variables of this test, so it must not outlive them.
    onResponse = nullptr;

    warehouse.ClearAllData();
    // No events have been delivered since the clearing, and the list must be empty all the same.
    EXPECT_EQ(Ids(offers->gemOffers.Get()), "");
}

TEST_F(PlayerOffersTests, SeenOffersAreNotNewInTheNextRun) {
    constexpr std::string_view OFFERS = R"({"ts":100,"offers":{
        "1":{"typ":"Gem"},"2":{"typ":"DailyFree"},"3":{"typ":"Chain"},"4":{"typ":"Chain"}}})";
    Receive(R"({"ts":100,"offers":{"1":{"typ":"Gem"}}})");
    EXPECT_FALSE(offers->IsSomethingNew()) << "ordinary packs never count as new";
    Receive(OFFERS);
    EXPECT_TRUE(offers->gemOffers.IsSomethingNew());
    EXPECT_TRUE(offers->gemOffers.IsSomethingNewInFreeOffers());
    EXPECT_EQ(offers->chainOffers.GetNew()->Id(), 3);
    // Marking must also work when the list has to be built again first.
    offers->chainOffers.ClearCache();
    offers->MarkAsSeenAll();
    EXPECT_FALSE(offers->IsSomethingNew());

    warehouse.ClearAllData();
    Start();
    // Marking while no offers have arrived must not erase the stored ids, or the same offers would
    // be new again below.
    offers->MarkAsSeenAll();
    EXPECT_FALSE(offers->IsSomethingNew());
    Receive(OFFERS);
    EXPECT_FALSE(offers->IsSomethingNew());
    EXPECT_EQ(settings->seenChainOffers.Get(), (LocalDataManager::Ids{3, 4}));

    Receive(R"({"offers":{"3":{"del":1},"5":{"typ":"Chain"}}})");
    EXPECT_EQ(offers->chainOffers.GetNew()->Id(), 5);
    // Id 3 is forgotten together with its offer, and 5 isn't stored because it hasn't been marked
    // yet.
    EXPECT_EQ(settings->seenChainOffers.Get(), LocalDataManager::Ids{4});
}

TEST_F(PlayerOffersTests, GemOffersAreNewAgainEachDay) {
    Receive(R"({"ts":100,"player":{"nj_ts":500},"offers":{"2":{"typ":"DailyFree"}}})");
    offers->MarkAsSeenAll();
    Receive(R"({"player":{"nj_ts":500}})");
    EXPECT_FALSE(offers->IsSomethingNew());
    // Repeating "nj_ts" 500 above changed nothing. The new value 600 makes the free offer new
    // again although it has been marked.
    Receive(R"({"player":{"nj_ts":600}})");
    EXPECT_TRUE(offers->IsSomethingNew());
}

TEST_F(PlayerOffersTests, EnergyPromotionsRunUntilTheirStoredEnd) {
    constexpr std::string_view SHOP = R"({"ts":100,"static_shops":[{"id":1},{"id":2,"is_promo":true,"repl":3},
        {"id":3},{"id":4,"is_promo":true,"repl":1},{"id":5,"is_promo":true}]})";
    Receive(SHOP);
    EXPECT_EQ(Energy(), "1 3");
    EXPECT_EQ(offers->energyOffers.GetPromoOffer(), nullptr);
    // Each number is the end of a promotion. At time 100, product 4 is over since 90, so product 1
    // stays. Product 2 replaces 3 until 105, and 5 replaces nothing and is simply added.
    Receive(R"({"shop_promo":{"4":90,"2":105,"5":200}})");
    EXPECT_EQ(Energy(), "1 2>3 5");
    const auto promo = offers->energyOffers.GetPromoOffer();
    EXPECT_EQ(promo->Id(), 2);
    EXPECT_TRUE(offers->energyOffers.IsSomethingNew());
    offers->MarkAsSeenAll();
    EXPECT_FALSE(offers->energyOffers.IsSomethingNew());

    warehouse.ClearAllData();
    Start();
    Receive(SHOP);
    EXPECT_EQ(promo->Data(), nullptr) << "the product belongs to the previous shop";
    EXPECT_FALSE(promo->IsActive(100));
    // The update names no ends, so those of the previous run must come from the settings. Six
    // seconds later, at 106, promotion 2 is over and product 3 returns.
    Receive(R"({"shop_promo":{}})");
    EXPECT_EQ(Energy(), "1 2>3 5");
    Wait(6);
    EXPECT_EQ(Energy(), "1 3 5");
}

TEST_F(PlayerOffersTests, OfferListsItsRewardsAndPictures) {
    // The price 0 makes even a flash offer free. The reward of 0 gems is dropped, which leaves
    // energy and two skins. The three image fields hold different numbers, so the checks below
    // show which field each index reads.
    Receive(R"({"ts":100,"offers":{"1":{"typ":"Flash","pr":0,"as":1,"am":2,"ab":3,
        "rw":{"en":5,"gems":0,"skin":7,"c1":2,"skin3":8,"c3":1}}}})");
    const auto offer = offers->GetOffer(1);
    EXPECT_TRUE(offer->IsFree());
    EXPECT_EQ(offer->GetRewards().size(), 3u);
    const auto skins = offer->GetSkinRewards();
    ASSERT_EQ(skins.size(), 2u);
    const auto& last = dynamic_cast<const model::SkinItemConfig&>(*skins.back());
    EXPECT_EQ(last.id, 8u);
    EXPECT_EQ(last.amount, 1);
    EXPECT_EQ(offer->GetShopImage(1), 3u);
    EXPECT_EQ(offer->GetShopImage(2), 2u);
    EXPECT_EQ(offer->GetShopImage(3), 1u);
}

}  // namespace
}  // namespace game
