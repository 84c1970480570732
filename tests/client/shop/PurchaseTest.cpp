/*
 * Runs purchases against a simulated store and server, and checks the popups, gem counter and
 * results that follow. Most tests call Play first, start a purchase and then wait, because the
 * outcome arrives through callbacks some frames later. Those callbacks fill state in the fixture,
 * which the tests compare with the whole expected sequence. The test for the price button starts
 * with the store unavailable and therefore does its own setup.
 */
#include "client/shop/Purchase.h"

#include "client/shop/PriceButton.h"
#include "engine/data/Resources.h"
#include "engine/data/Template.h"
#include "framework/core/StringUtils.h"
#include "framework/services/store/IStoreClient.h"
#include "framework/ui/ResourceManager.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/rules/PlayerOffers.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;

class PurchaseTest : public GameOnDevice {
protected:
    void Play() {
        Start();
        EnterHome();
        // The home screen can be there before the store knows its products. Buying has to wait
        // until the product can be looked up.
        Until([] { return IsStoreReady(); });
        driver->Wait(1);
    }

    static bool IsStoreReady() {
        return GameServices::GetService<framework::IStoreClient>()->GetProduct("gems_100").has_value();
    }
    static std::int64_t Gems() { return GameServices::Data(&Root::player, &Player::gems); }
    static game::PlayerOffers::Item Offer(std::int32_t id) {
        return GameServices::Gameplay()->PlayerOffers().GetOffer(id);
    }
    // Returns before the purchase has ended. The callbacks write into the fixture, so a test has
    // to wait for their effect before it reads `ends` or `rewardsClosed`.
    void BuyOffer(std::int32_t id) {
        Buy(Offer(id), {.onEnd = [this](PurchaseEnd end) { ends.push_back(end); },
                        .onRewardsClosed = [this] { ++rewardsClosed; }});
    }

    // Results in the order in which they arrived. Comparing the whole list also catches a purchase
    // that reports its end twice.
    std::vector<PurchaseEnd> ends;
    int rewardsClosed = 0;
};

TEST_F(PurchaseTest, PaidOfferShowsAndGivesItsRewards) {
    Play();
    const std::int64_t gems = Gems();
    BuyOffer(1);
    Until([this] { return driver->Sees("RewardsPopup/Content/Collect"); });
    driver->Wait(2);
    EXPECT_EQ(driver->Text("RewardsPopup/Content/Title"), "Your purchase");
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), framework::StringUtils::FormatBigNumberWithSymbols(gems))
        << "unchanged until the purchase is collected";
    // Impatient taps must not collect twice: three taps still close the rewards once and add 100
    // gems, not 300.
    for (int i = 0; i < 3; ++i) driver->Tap("RewardsPopup/Content/Collect");
    driver->Wait(3);
    EXPECT_EQ(rewardsClosed, 1);
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"),
              framework::StringUtils::FormatBigNumberWithSymbols(gems + 100));
    EXPECT_EQ(ends, std::vector{PurchaseEnd::Done});
    EXPECT_TRUE(GameServices::LocalData()->showGuildRecommendationPanel);
}

TEST_F(PurchaseTest, HomePopupsWaitUntilThePurchaseIsCollected) {
    Play();
    BuyOffer(1);
    Until([this] { return driver->Sees("PaymentBlocker/Cover"); });
    driver->Wait(0.95f);
    LeaveGameBriefly();
    Until([this] { return driver->Sees("RewardsPopup/Content/Collect"); });
    // Gives the recommendation time to appear wrongly. Checking at once could pass merely because
    // it had not opened yet.
    driver->Wait(4);
    EXPECT_FALSE(driver->Sees("Panels/GuildRecommendation"));
    driver->Tap("RewardsPopup/Content/Collect");
    Until([this] { return driver->Sees("Panels/GuildRecommendation"); });
}

TEST_F(PurchaseTest, AnotherAccountDoesNotSeeThePurchase) {
    constexpr std::int64_t MIRA = 1002;
    Play();
    server.OverrideResponse("logged/offer/androidverify", {.isHeld = true});
    BuyOffer(1);
    // The account may change only after the request has left. Its answer is still held back then,
    // so the purchase ends while another player is logged in.
    Until([this] { return Sent("logged/offer/androidverify") == 1; });
    Happen("become", MIRA);
    server.RespondNormally();
    // The message and the other player's data may arrive in any order, and the message disappears again.
    bool isTold = false;
    const auto isMiraTold = [&] {
        isTold = isTold || driver->Sees("Payment successful!");
        return isTold && GameServices::Data(&Root::player, &Player::id) == MIRA;
    };
    Until(isMiraTold);
    // The rewards could still pop up after the message, so their absence counts only after a
    // while.
    driver->Wait(3);
    EXPECT_FALSE(driver->Sees("RewardsPopup"));
}

TEST_F(PurchaseTest, DailyGiftIsFreeAndAvailableOnce) {
    Play();
    const std::int64_t gems = Gems();
    BuyOffer(5);
    Until([this] { return !ends.empty(); });
    driver->Wait(3);
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), framework::StringUtils::FormatBigNumberWithSymbols(gems + 5));
    // The second attempt is refused with a message and its own result, and `ends` keeps both
    // results in order.
    BuyOffer(5);
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("You can't buy this again."));
    // The extra parentheses keep the comma inside the braces from splitting the macro's arguments.
    EXPECT_EQ(ends, (std::vector{PurchaseEnd::Done, PurchaseEnd::LimitReached}));
}

TEST_F(PurchaseTest, EnergyCostsGems) {
    Play();
    const auto products = GameServices::Gameplay()->PlayerOffers().energyOffers.Get();
    // Taking the front of an empty list would be invalid, so the test stops here in that case.
    ASSERT_FALSE(products.empty());
    const game::ShopProduct& product = *products.front();
    const std::int64_t price = ValueOf(product.Data()->gemsPrice);
    const std::int64_t gems = Gems();
    const auto onEnd = [this](PurchaseEnd end) { ends.push_back(end); };
    Buy(product, {.onEnd = onEnd});
    Until([this] { return !ends.empty(); });
    driver->Wait(3);
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"),
              framework::StringUtils::FormatBigNumberWithSymbols(gems - price));

    // Spends the remaining gems until a purchase is refused. With 50 gems left and a price of 20,
    // two more succeed and leave 10, and the third ends with NotEnoughGems. Reading the last
    // result is valid because the first purchase has already added one.
    while (ends.back() == PurchaseEnd::Done) {
        const std::size_t former = ends.size();
        Buy(product, {.onEnd = onEnd});
        // `ends` is no longer empty, so only a growing size shows that this purchase has ended.
        Until([&] { return ends.size() > former; });
        UntilAnswered();
    }
    EXPECT_EQ(ends.back(), PurchaseEnd::NotEnoughGems);
    EXPECT_LT(Gems(), price);
}

TEST_F(PurchaseTest, PricesAppearAsSoonAsTheStoreIsReady) {
    Start();
    // Has to happen before the home screen opens, so that the button first meets a store without
    // prices.
    outside->store.SetAvailable(false);
    EnterHome();
    auto& resources = driver->GetEngine().Get<engine::Resources>();
    auto& panels = driver->Find("Panels");
    auto& node = framework::ResourceManager::Instantiate(
        resources.Load<engine::Template>("shop/price_button")->Root(), &panels);
    node.SetAsLastSibling();
    auto& button = *node.Get<PriceButton>();
    // The offer is set only once before the store is ready. The button has to replace its loading
    // sign with the price by itself.
    button.ShowOffer(Offer(1));
    driver->Wait(0.3f);
    EXPECT_TRUE(driver->Sees("Price/Loading"));
    driver->SavePicture(testing::TempDir() + "price_loading.png");
    outside->store.SetAvailable(true);
    GameServices::GetService<framework::IStoreClient>()->Initialize();
    Until([] { return IsStoreReady(); });
    driver->Wait(0.3f);
    EXPECT_FALSE(driver->Sees("Price/Loading"));
    EXPECT_EQ(driver->Text("Price/Content"), "$1.99");
    driver->SavePicture(testing::TempDir() + "price.png");
    // The same button now changes from a paid offer to a free one and then to gems, so nothing of
    // the former price may remain. The free text has to be there without waiting for a frame.
    button.ShowOffer(Offer(5));
    EXPECT_EQ(driver->Text("Price/Content"), "Free");
    button.ShowGems(120);
    driver->Wait(0.3f);
    EXPECT_EQ(driver->Text("Price/Content"), "120");
    driver->SavePicture(testing::TempDir() + "price_gems.png");
}

}  // namespace
}  // namespace client
