/*
 * Plays through the shop by tapping, dragging and reading the screen, with a simulated server and
 * store behind it. The fixture brings each test to the home screen with store products loaded.
 * Tests then change offers or energy through server updates, wait until the model or screen shows
 * the change, and only then act on it. Results are checked on three levels: what is visible, what
 * the player owns and how many requests were sent.
 */
#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "framework/core/StringUtils.h"
#include "framework/services/store/IStoreClient.h"
#include "game/model/Offers.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/PlayerOffers.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;

/// Uses the shop as players do.
class ShopTest : public GameOnDevice {
protected:
    static constexpr const char* COLLECT = "RewardsPopup/Content/Collect";

    ShopTest() {
        Start();
        EnterHome();
        // Prices of paid offers come from the store, so tests may start tapping only when its
        // products are known.
        Until([] {
            return GameServices::GetService<framework::IStoreClient>()->GetProduct("gems_100").has_value();
        });
        driver->Wait(1);
    }

    void EnterShop(std::string_view way) {
        driver->Tap(way);
        // If the shop is already open, this holds at once and only the short pause remains. Tests
        // that care about that situation tap directly instead.
        Until([this] { return driver->Sees("Panels/Shop"); });
        driver->Wait(0.5f);
    }
    // Looks the price up anew on each call, with `index` counting the matches from 0.
    engine::Node& PriceOf(std::string_view section, std::size_t index) {
        return *driver->FindAll(std::string(section) + "/Price").at(index);
    }
    void Collect() {
        Until([this] { return driver->Sees(COLLECT); });
        // The popup can be visible while requests are still under way. The tap waits for their
        // answers and for the popup to settle.
        UntilAnswered();
        driver->Wait(1.5f);
        driver->Tap(COLLECT);
        driver->Wait(1);
    }

    static std::int64_t Gems() { return GameServices::Data(&Root::player, &Player::gems); }
    static std::int64_t Energy() { return GameServices::Data(&Root::player, &Player::energy); }
    // Counts requests sent, not purchases that succeeded: a refused one counts as well. The cast
    // allows comparisons with plain signed numbers.
    long Bought(std::string_view task) const {
        return static_cast<long>(Sent("logged/" + std::string(task)));
    }
};

TEST_F(ShopTest, EachCounterInTheTopBarLeadsToItsSection) {
    EnterShop("Bar/MoreEnergy");
    EXPECT_TRUE(driver->Sees("Energy/Grid/Energy/Price"));
    driver->Tap("BottomMenu/Home");
    driver->Wait(1);
    EnterShop("Bar/MoreGems");
    EXPECT_TRUE(driver->Sees("Gems/Grid/Gems/Price"));

    driver->Tap("Bar/MoreEnergy");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Energy/Grid/Energy/Price")) << "even if the shop is already open";
    // The swipe and the three taps follow each other without a pause, so each tap meets a moving
    // list. The last one decides where it ends.
    driver->Swipe("Panels/Shop/List", {0, 500});
    driver->Tap("Bar/MoreEnergy");
    driver->Tap("Bar/MoreGems");
    driver->Tap("Bar/MoreGems");
    driver->Wait(1);
    EXPECT_TRUE(driver->Sees("Gems/Grid/Gems/Price")) << "even if the list is still scrolling";

    const engine::Node& list = driver->Find("Panels/Shop/List/Content");
    const float before = list.AnchoredPosition().y;
    driver->Tap("Bar/MoreEnergy");
    // The finger must come down during the scrolling, so this waits only until the list has left
    // its former place.
    Until([&] { return list.AnchoredPosition().y != before; }, engine::Driver::FRAME_SECONDS);
    const engine::Vec2 finger = engine::MiddleOnScreen(driver->Find("Panels/Shop/List"));
    // A tap would release the finger at once. Sending the press alone keeps it down while the
    // position is compared.
    driver->Send({.kind = engine::InputKind::PointerDown, .pointer = 1, .position = finger});
    const float caught = list.AnchoredPosition().y;
    driver->Wait(0.5f);
    EXPECT_EQ(list.AnchoredPosition().y, caught) << "a finger stops the scrolling";
    // Releases the same pointer, or it would still be held down during the taps that follow.
    driver->Send({.kind = engine::InputKind::PointerUp, .pointer = 1, .position = finger});

    driver->Tap("BottomMenu/Home");
    // Two frames are enough to begin closing the shop but not to finish, which is the moment the
    // next tap has to hit.
    driver->Step(2);
    driver->Tap("Bar/MoreEnergy");
    driver->Wait(1);
    EXPECT_TRUE(driver->Sees("Energy/Grid/Energy/Price")) << "even while the shop is closing";
}

TEST_F(ShopTest, EnergyOfferShowsWhenTheEnergyWillBeFull) {
    PanelsManager::Show(
        PanelType::EnergyBattleOffer,
        EnergyBattleOfferConfig{GameServices::Gameplay()->PlayerOffers().energyOffers.GetPromoOffer()});
    Until([this] { return driver->Sees("EnergyOffer"); });
    // Covers energy below, at and above the full 100, and then 99 to see the time return. At 40,
    // the missing 60 have to give a time that starts with four hours.
    for (const int energy : {40, 100, 130, 99}) {
        ChangePlayer(R"({"player": {"en": )" + std::to_string(energy) + "}}");
        Until([energy] { return Energy() == energy; });
        driver->Step(2);
        EXPECT_EQ(driver->Sees("Renewal/Time"), energy < 100) << energy;
        if (energy == 40) EXPECT_TRUE(driver->Text("Renewal/Time").starts_with("Full again in 4h"));
    }
}

TEST_F(ShopTest, EnergyOfferCanBeBoughtAfterTheServerHasSentTheShopAgain) {
    PanelsManager::Show(
        PanelType::EnergyBattleOffer,
        EnergyBattleOfferConfig{GameServices::Gameplay()->PlayerOffers().energyOffers.GetPromoOffer()});
    WaitFor(PanelType::EnergyBattleOffer);
    // The popup was opened with an offer from before this update. Its button has to keep working
    // after the shop data has been replaced beneath it.
    SendAgain("static_shops");
    driver->Step(2);
    driver->Tap("Offer/Price");
    Until([this] { return Bought("player/shopbuy") == 1; });
}

TEST_F(ShopTest, ShopBadgeIsShownUntilThePlayerHasSeenNewOffers) {
    EXPECT_TRUE(driver->Sees("BottomMenu/Shop/New/Badge"));
    EnterShop("BottomMenu/Shop");
    const engine::Node& list = driver->Find("Panels/Shop/List/Content");
    // Position 0 is the top of the list, where it stands before any scrolling.
    EXPECT_EQ(list.AnchoredPosition().y, 0) << "the new offers are visible without scrolling";
    driver->Tap("BottomMenu/Home");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("BottomMenu/Shop/New/Badge"));
    ChangePlayer(
        R"({"offers": {"31": {"typ": "FlashOne", "pid": "flash_energy", "pr": 299, "rw": {"en": 5}}}})");
    Until([this] { return driver->Sees("BottomMenu/Shop/New/Badge"); });
}

TEST_F(ShopTest, RowOnTheHomeScreenSlidesWhenOffersChange) {
    // This entry shares the row with the offers, so its horizontal position shows how far the row
    // has moved.
    const engine::Node& behind = driver->Find("Notes/Row/List/BossesAhead");
    const auto place = [&behind] { return behind.AnchoredPosition().x; };
    const float away = place();
    // An empty type takes an offer away, as the wait below confirms.
    ChangePlayer(R"({"offers": {"6": {"typ": ""}, "7": {"typ": ""}, "8": {"typ": ""}, "9": {"typ": ""}}})");
    Until([&] { return driver->FindAll("Offers/Offer").empty(); });
    driver->Wait(1);
    const float close = place();
    EXPECT_LT(close, away - 300);

    ChangePlayer(R"({"offers": {"8": {"typ": "FlashEnergy"}, "9": {"typ": "Chain"}}})");
    float last = close;
    // Runs on each check while waiting, and compares the place with the one from the check before.
    // The whole way is more than 300, so a row that jumped there in one go would exceed the limit
    // of 100.
    const auto isAway = [&] {
        EXPECT_LT(place() - last, 100) << "the row jumps";
        last = place();
        return last == away;
    };
    Until(isAway);
}

TEST_F(ShopTest, ShopOpensAtANewFeaturedOfferWithoutOtherSpecialOffers) {
    // These counts make both special offers disappear, so the section is empty before the featured
    // offer arrives.
    ChangePlayer(R"({"offers": {"8": {"cnt": 1}, "9": {"cnt": 1}}})");
    EnterShop("Bar/MoreEnergy");
    Until([this] { return driver->FindAll("Specials/Grid/Special").empty(); });
    EXPECT_FALSE(driver->Sees("Featured/Grid/Special/Price"));
    driver->Tap("BottomMenu/Home");
    driver->Wait(1);
    ChangePlayer(
        R"({"offers": {"31": {"typ": "FlashOne", "pid": "flash_energy", "pr": 299, "rw": {"en": 5}, "featured": 1}}})");
    Until([this] { return driver->Sees("BottomMenu/Shop/New/Badge"); });
    EnterShop("BottomMenu/Shop");
    EXPECT_TRUE(engine::IsVisible(PriceOf("Featured/Grid/Special", 0)));
}

TEST_F(ShopTest, ChainOfferShowsTheGemsOfTheReplacedOffer) {
    // Offer 9 now gives 400 gems and replaces offer 1, which gives 100. The panel has to show the
    // 100 of the replaced offer, not its own amount.
    ChangePlayer(R"({"offers": {"9": {"repl": 1, "rw": {"gems": 400}}}})");
    const auto offer = [] { return GameServices::Gameplay()->PlayerOffers().GetOffer(9); };
    // The offer is fetched again on each check, because the update can replace it, and it is
    // tested for existence before its replaced offer is read.
    Until([&] { return offer() && offer()->ReplacedOffer(); });
    PanelsManager::Show(PanelType::ChainOfferPanel, ChainOfferPanelConfig{offer()});
    Until([this] { return driver->Sees("ChainOffer/Window"); });
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Usually 100 gems"));
}

TEST_F(ShopTest, DoubleTapOnEnergyBuysItOnce) {
    EnterShop("Bar/MoreEnergy");
    const std::int64_t gems = Gems();
    const std::int64_t energy = Energy();
    engine::Node& price = PriceOf("Energy/Grid/Energy", 0);
    driver->Tap(price);
    // The second tap should come as soon as the energy has risen, while the first request may
    // still be unanswered.
    Until([&] { return Energy() > energy; }, 0);
    // Taps the place instead of the node, because tapping a node that cannot be reached throws an
    // error.
    driver->TapAt(engine::MiddleOnScreen(price));
    driver->Wait(1);
    EXPECT_EQ(Bought("player/shopbuy"), 1);
    EXPECT_EQ(Gems(), gems - 20);
    // Once the answer is there, the button has to work again: the second purchase brings the total
    // from 20 to 40 gems.
    UntilAnswered();
    driver->Tap(price);
    Until([&] { return Gems() == gems - 40; });
}

TEST_F(ShopTest, OffersBehindTheAwningCannotBeTapped) {
    EnterShop("BottomMenu/Shop");
    engine::Node& price = PriceOf("Special", 0);
    const engine::Node& awning = driver->Find("Panels/Shop/Awning");
    // Dragging by the distance between the two centers brings the price behind the awning. With
    // centers at 900 and 600, the list has to move by 300.
    const float way = awning.WorldBounds().Center().y - price.WorldBounds().Center().y;
    driver->Drag("Panels/Shop/List", {0, way});
    driver->Wait(0.5f);
    // Without this, the error expected below could have another cause than the awning.
    ASSERT_TRUE(awning.WorldBounds().Contains(price.WorldBounds().Center()));
    EXPECT_THROW(driver->Tap(price), engine::DriverError);
    const engine::Node& list = driver->Find("Panels/Shop/List/Content");
    const float before = list.AnchoredPosition().y;
    driver->Drag("List/BehindAwning", {0, 100});
    EXPECT_GT(list.AnchoredPosition().y, before + 50) << "the list scrolls even from there";
}

TEST_F(ShopTest, FreeGemsAreOfferedEvenWithoutGemPacks) {
    // Offer 5, the free daily gift, is left in place. Free offers are kept apart from the gem
    // packs, so the list of packs can be empty while the gift is still there.
    ChangePlayer(
        R"({"offers": {"1": {"typ": ""}, "2": {"typ": ""}, "3": {"typ": ""}, "4": {"typ": ""}, "6": {"typ": ""}}})");
    Until([] { return GameServices::Gameplay()->PlayerOffers().gemOffers.Get().empty(); });
    EnterShop("Bar/MoreGems");
    EXPECT_TRUE(driver->Sees("FreeGems/Grid/FreeGems/Button"));
    EXPECT_FALSE(driver->Sees("Gems/Title"));
}

TEST_F(ShopTest, ShopWithoutGemsHasNoGapBetweenItsOtherSections) {
    ChangePlayer(R"({"offers": {"1": {"typ": ""}, "2": {"typ": ""}, "3": {"typ": ""}, "4": {"typ": ""},
        "5": {"typ": ""}, "6": {"typ": ""}, "7": {"typ": ""}}})");
    auto& offers = GameServices::Gameplay()->PlayerOffers().gemOffers;
    // Both lists have to be empty, since either one alone would keep something to show for gems.
    Until([&] { return offers.Get().empty() && offers.GetFreeOffers().empty(); });
    EnterShop("Bar/MoreGems");
    const float chests = driver->Find("List/Content/Chests").WorldBounds().Min().y;
    // Measures between the facing edges of the two sections. An empty section left between them
    // would widen the distance beyond 20.
    EXPECT_NEAR(chests - driver->Find("List/Content/Energy").WorldBounds().Max().y, 20, 0.1f);
}

TEST_F(ShopTest, PlayerCanBuyAfterACancelledOrRefusedPurchase) {
    EnterShop("Bar/MoreGems");
    const std::int64_t gems = Gems();
    // The first attempt fails in the store, after the server has been told about it. The second
    // fails earlier, because the server refuses the request itself.
    outside->store.SetFailure(platform::PurchaseFailure::Cancelled);
    driver->Tap(PriceOf("Gems/Grid/Gems", 0));
    Until([this] { return Bought("offer/addpending") == 1; });
    UntilAnswered();
    driver->Wait(4);
    // Touches are blocked during a payment. If a failure left them blocked, the next tap could not
    // reach a button.
    Until([this] { return !IsTouchBlocked(); });
    outside->store.SetFailure({});
    server.OverrideResponse("logged/offer/addpending", {.error = "not now"});
    driver->Tap(PriceOf("Gems/Grid/Gems", 0));
    Until([this] { return Bought("offer/addpending") == 2; });
    UntilAnswered();
    driver->Wait(4);
    Until([this] { return !IsTouchBlocked(); });
    // Neither failure may change the gems, so the third attempt starts from the same amount.
    EXPECT_EQ(Gems(), gems);

    driver->Tap(PriceOf("Gems/Grid/Gems", 0));
    Collect();
    driver->Wait(2);
    EXPECT_EQ(Gems(), gems + 100);
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"),
              framework::StringUtils::FormatBigNumberWithSymbols(gems + 100));
}

TEST_F(ShopTest, CollectedDailyGiftShowsTheTimeUntilTheNextOne) {
    EnterShop("Bar/MoreGems");
    const std::int64_t gems = Gems();
    driver->Tap("FreeGems/Button/Price");
    Until([&] { return Gems() == gems + 5; });
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("FreeGems/Button/Price"));
    EXPECT_TRUE(driver->Sees("FreeGems/Next/Time/Timer/Face"));
}

TEST_F(ShopTest, ChainOffersFollowEachOtherUpToTheFreeOne) {
    EnterShop("BottomMenu/Shop");
    const std::int64_t gems = Gems();
    const std::int64_t energy = Energy();
    // The first offer of the chain, which is the cheapest special offer.
    driver->Tap(PriceOf("Specials/Grid/Special", 0));
    Collect();
    // Each later offer has to open by itself after the former one is collected, so nothing is
    // tapped to reach it.
    for (const char* const price : {"$1.99", "Free"}) {
        Until([this] { return driver->Sees("ChainOffer/Window"); });
        driver->Wait(0.5f);
        EXPECT_EQ(driver->Text("ChainOffer/Window/Content/Offer/Price/Content"), price);
        driver->Tap("ChainOffer/Window/Content/Offer/Price");
        Collect();
    }
    driver->Wait(2);
    EXPECT_FALSE(driver->Sees("ChainOffer/Window")) << "that was the last offer";
    // The three purchases together add 160 gems and 100 energy.
    EXPECT_EQ(Gems(), gems + 40 + 100 + 20);
    EXPECT_EQ(Energy(), energy + 20 + 50 + 30);
    // Only the free offer at the end uses this request. The two paid ones before it must not.
    EXPECT_EQ(Bought("offer/freeverify"), 1);
}

TEST_F(ShopTest, FlashOfferPopsUpOnceAndCanBeBoughtThere) {
    ChangePlayer(R"({"offers": {"8": {"prm": 1}}})");
    // The popup depends on this flag in the model, so the player may return home only after the
    // update has arrived.
    Until([] {
        const auto& offers = GameServices::Data(&Root::offers)->Value();
        for (const auto& [id, offer] : offers)
            if (id == 8) return offer->ShowPromoPopup();
        return false;
    });
    // Leaves the home screen for another panel and comes back, which is what makes the popup
    // appear.
    const auto returnHome = [this] {
        driver->Tap("BottomMenu/Player");
        Until([this] { return driver->Sees("Panels/Hero"); });
        driver->Wait(0.5f);
        driver->Tap("BottomMenu/Home");
    };
    returnHome();
    Until([this] { return driver->Sees("FlashOffer/Window"); });
    driver->Wait(0.5f);
    const std::int64_t energy = Energy();
    driver->Tap("FlashOffer/Window/Content/Offer/Price");
    Collect();
    EXPECT_FALSE(driver->Sees("FlashOffer/Window"));
    EXPECT_EQ(Energy(), energy + 150);
    // After this purchase, the home screen recommends a guild.
    Until([this] { return driver->Sees("Panels/GuildRecommendation"); });
    driver->Wait(1);
    // The recommendation has to be closed first, so that the menu can be used for the next return.
    driver->PressBack();
    driver->Wait(1);
    returnHome();
    // Waits long enough for a popup to open, so that its absence means the offer is not shown a
    // second time.
    driver->Wait(4);
    EXPECT_FALSE(driver->Sees("FlashOffer/Window"));
}

TEST_F(ShopTest, RunningOutOfEnergyInABattleOpensAnOffer) {
    driver->Tap("Fight/Go");
    Until([this] { return driver->Sees("Dice/Roll"); });
    driver->Wait(1);
    ChangePlayer(R"({"player": {"en": 0}})");
    // The roll must find the energy already at 0, or it would go ahead instead of opening the
    // offer.
    Until([] { return Energy() == 0; });
    driver->Tap("Dice/Roll");
    Until([this] { return driver->Sees("EnergyOffer/Window"); });
    driver->Wait(0.5f);
    driver->Tap("EnergyOffer/Window/Content/Offer/Price");
    Until([this] { return !driver->Sees("EnergyOffer/Window"); });
    UntilAnswered();
    // Starting from 0, exactly 100 shows that the purchase was added once and that the failed roll
    // cost nothing.
    EXPECT_EQ(Energy(), 100);
    driver->Wait(1);
    // The same battle goes on from here: the roll that was refused before now leads to a result
    // without starting a new fight.
    driver->Tap("Dice/Roll");
    Until([this] { return driver->Sees("Result/Plate"); });
}

}  // namespace
}  // namespace client
