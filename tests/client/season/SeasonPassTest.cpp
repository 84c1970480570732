/*
 * Tests the season pass from the progress bar to the purchase of its premium side. The tests open
 * the pass in a running game, find tiers by the points they need, tap their parts, and compare
 * three things: the game's own data, the server's data and the numbers on the screen. These differ
 * for a while on purpose, because rewards fly to their counters after the data has changed.
 * Several tests let the server or the store fail, answer late or send the tiers again, and count
 * the requests to show that nothing is claimed or paid for twice.
 */
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/SeasonPassConfigs.h"
#include "client/season/pass/SeasonPassRewardsPopup.h"
#include "client/season/pass/SeasonPassTierPreviewSlot.h"
#include "framework/core/StringUtils.h"
#include "framework/services/store/IStoreClient.h"
#include "game/model/Gifts.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;

class SeasonPassTest : public GameOnDevice {
protected:
    static constexpr const char* CLAIM = "logged/player/collectseasonpass";
    // The price is also used as the sign that the purchase window is open.
    static constexpr const char* PRICE = "SeasonPassBuy/Window/Content/Price";

    SeasonPassTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    void Play() {
        Start();
        EnterHome();
        driver->Wait(1);
    }
    void OpenPass() {
        PanelsManager::Show(PanelType::SeasonPassPanel);
        Until([this] { return driver->Sees("SeasonPass/Content"); });
        driver->Wait(0.5f);
    }

    /// Returns the tier that needs this many points. Finds only the tiers on screen.
    engine::Node& Tier(const std::string& points) {
        // The points are compared as text, so they must be given as they are displayed. The
        // returned node belongs to the current list, so look it up again after an update of the
        // tiers.
        for (engine::Node* const tier : driver->FindAll("Rows/Tier"))
            if (tier->Find("Milestone/Points")->Get<engine::Label>()->Text() == points) return *tier;
        throw engine::DriverError("no visible tier at " + points);
    }
    // The path must exist in the tier, since the result of `Find` is followed without a check.
    engine::Node& Part(const std::string& points, const char* path) { return *Tier(points).Find(path); }
    /// Returns how much of a section of the progress bar is filled, from 0 to 1.
    static float Filled(const engine::Node& way) { return way.Find("Done")->Size().y / way.Size().y; }

    // The gems in the game's data. They can be ahead of `ShownGems`, which reads the counter in
    // the top bar.
    static std::int64_t Gems() { return GameServices::Data(&Root::player, &Player::gems); }
    std::string ShownGems() { return driver->Text("TopBar/Bar/Gems"); }
    // Formats an amount like the top bar, so that both can be compared as text.
    static std::string Formatted(std::int64_t gems) {
        return framework::StringUtils::FormatBigNumberWithSymbols(gems);
    }
};

TEST_F(SeasonPassTest, ProgressBarIsFilledUpToThePoints) {
    Play();
    // Three evenly spaced tiers make the sections easy to calculate. They meet halfway between two
    // tiers: the first covers 0 to 50, then follow 50 to 150, 150 to 250 and 250 to 350.
    SimulateUpdate(R"({"static_seasonpasses": [
        {"season_no": 7, "no": 1, "pts": 100, "normal": {"en": 10}, "premium": {"en": 30}},
        {"season_no": 7, "no": 2, "pts": 200, "normal": {"en": 10}, "premium": {"en": 30}},
        {"season_no": 7, "no": 3, "pts": 300, "normal": {"en": 10}, "premium": {"en": 30}}]})");
    OpenPass();
    struct Case {
        int points;
        std::array<float, 4> filled;
    };
    // With 225 points the section of the tier at 200 is filled to (225 - 150) / 100 = 0.75. With
    // 9000 the bar ends at the last tier, which is (300 - 250) / 100 = 0.5 of its section.
    for (const auto& [points, filled] :
         {Case{0, {0, 0, 0, 0}}, Case{25, {0.5f, 0, 0, 0}}, Case{150, {1, 1, 0, 0}},
          Case{225, {1, 1, 0.75f, 0}}, Case{275, {1, 1, 1, 0.25f}}, Case{9000, {1, 1, 1, 0.5f}}}) {
        SCOPED_TRACE(points);
        SimulateUpdate(R"({"player": {"spass": {"pts": )" + std::to_string(points) + "}}}");
        driver->Step(3);
        EXPECT_EQ(driver->Text("Mine/Points"), std::to_string(points));
        EXPECT_NEAR(Filled(driver->Find("Rows/Way")), filled[0], 0.001f);
        EXPECT_NEAR(Filled(Part("100", "Way")), filled[1], 0.001f);
        EXPECT_NEAR(Filled(Part("200", "Way")), filled[2], 0.001f);
        EXPECT_NEAR(Filled(Part("300", "Way")), filled[3], 0.001f);
    }
}

TEST_F(SeasonPassTest, RewardsAreClaimedOnceAndFlyToTheirCounters) {
    Play();
    OpenPass();
    const std::int64_t gems = Gems();
    // Kept as a reference, to check the same button right after the tap.
    engine::Node& claim = Part("425", "Normal/Claim");
    driver->Tap(claim);
    EXPECT_FALSE(claim.IsActive()) << "the button disappears at once";
    EXPECT_TRUE(Part("425", "Normal/Items/First/View/Taken/On").IsActive());
    // The data gets the 15 gems first. The counter must still show the old number then, and the
    // new one only when the flight is over.
    Until([&] { return Gems() == gems + 15; });
    driver->Step(3);
    EXPECT_EQ(ShownGems(), Formatted(gems)) << "the gems are still flying";
    driver->SavePicture(testing::TempDir() + "pass_flight.png");
    driver->Wait(3);
    EXPECT_EQ(ShownGems(), Formatted(gems + 15));
    EXPECT_EQ(Sent(CLAIM), 1u);

    // The server's response arrives when another screen is open.
    server.OverrideResponse(CLAIM, {.delay = std::chrono::milliseconds(50)});
    driver->Tap(Part("330", "Normal/Claim"));
    driver->Tap("SeasonPass/Back");
    // Each claimed tier sets one bit. The tiers at 425 and 330 complete six ones, and the one at
    // 530 adds the seventh below.
    Until([this] { return server::Number(ValueOnServer({"player", "spass", "tkn_n"})) == 0b111111; });
    driver->Wait(3);
    // The counter must catch up even though the pass, where the flight would begin, has been
    // closed.
    EXPECT_EQ(ShownGems(), Formatted(Gems()));

    OpenPass();
    // The error is meant for one request. The button has to come back after it, and the second tap
    // succeeds.
    server.OverrideResponse(CLAIM, {.error = "not now"});
    engine::Node& refused = Part("530", "Normal/Claim");
    driver->Tap(refused);
    Until([&] { return refused.IsActive(); });
    driver->Wait(5);
    driver->Tap(refused);
    Until([this] { return server::Number(ValueOnServer({"player", "spass", "tkn_n"})) == 0b1111111; });
}

TEST_F(SeasonPassTest, RewardsCanBeClaimedAfterTheServerHasSentTheTiersAgain) {
    Play();
    OpenPass();
    // The player lifts the finger just before the panel shows the new tiers.
    driver->Press(Part("425", "Normal/Claim"));
    // Replaces the tiers between press and release, so the finger is lifted over a list that is no
    // longer the one it touched.
    SendAgain("static_seasonpasses");
    driver->Step();
    driver->Release();
    const std::int64_t gems = Gems();
    // Looks the button up again instead of keeping it from before the update. The interrupted
    // press must not have sent a claim, so this tap leads to the only one.
    driver->Tap(Part("425", "Normal/Claim"));
    Until([&] { return Gems() == gems + 15; });
    EXPECT_EQ(Sent(CLAIM), 1u);
}

TEST_F(SeasonPassTest, PremiumPassIsPaidForOnceDespiteFailures) {
    Play();
    OpenPass();
    const std::int64_t gems = Gems();
    // Without the premium pass, a tap on a premium reward offers the pass instead of sending a
    // claim.
    driver->Tap(Part("330", "Premium"));
    Until([this] { return driver->Sees(PRICE); });
    EXPECT_EQ(Sent(CLAIM), 0u);
    Until([this] { return driver->Text(PRICE) == "$9.99"; });
    driver->Wait(0.5f);

    // Touches are blocked while a purchase is running. After each failure the block must be
    // lifted, or the player could not go on.
    const auto isFree = [this] { return !IsTouchBlocked(); };
    outside->store.SetFailure(platform::PurchaseFailure::Cancelled);
    driver->Tap(PRICE);
    // The server is told about the purchase before the store has finished it, so the request is
    // counted even if the player cancels.
    Until([this] { return Sent("logged/offer/addpending") == 1; });
    UntilAnswered();
    driver->Wait(4);
    Until(isFree);
    ASSERT_TRUE(driver->Sees(PRICE)) << "the player can try again after cancelling";
    // Clears the store's failure, so that this time only the server refuses.
    outside->store.SetFailure({});
    server.OverrideResponse("logged/offer/addpending", {.error = "not now"});
    driver->Tap(PRICE);
    Until([this] { return Sent("logged/offer/addpending") == 2; });
    UntilAnswered();
    driver->Wait(4);
    Until(isFree);
    // Neither of the two failed attempts may hand out the 50 gems of the pass.
    EXPECT_EQ(Gems(), gems);

    // The purchase is paid for, but the connection is lost when the server should verify it.
    if (!driver->Sees(PRICE)) driver->Tap("Premium/Buy");
    // The window may have stayed open after the refusal or have been closed. Both are accepted,
    // and it is opened again if needed.
    Until([this] { return driver->Sees(PRICE); });
    driver->Wait(0.5f);
    server.OverrideResponse("logged/offer/androidverify", {.isHangingUp = true});
    driver->Tap(PRICE);
    // Asks the server's data first, because the response that would tell the game is lost. The
    // gems follow once the game has caught up.
    Until([this] { return server::Number(ValueOnServer({"player", "spass", "ex"})) > 0; });
    Until([&] { return Gems() == gems + 50; });
    driver->Wait(3);
    // Despite the lost response the purchase is counted once.
    EXPECT_EQ(server::Number(ValueOnServer({"offers", "10", "cnt"})), 1);
    EXPECT_FALSE(driver->Sees(PRICE));

    // The cover of the reload must be gone before the pass can be opened again.
    Until([this] { return !driver->Sees("ReloadInfo/Cover"); });
    OpenPass();
    EXPECT_TRUE(driver->Sees("Premium/Active"));
    EXPECT_FALSE(driver->Sees("Premium/Buy"));
    // The same tap that offered the pass at the beginning now claims the reward.
    driver->Tap(Part("330", "Premium"));
    Until([this] { return server::Number(ValueOnServer({"player", "spass", "tkn_p"})) != 0; });
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees(PRICE));
}

TEST_F(SeasonPassTest, PassContentsFlyInEvenIfTheyArriveAfterThePayment) {
    Play();
    OpenPass();
    const std::int64_t gems = Gems();
    driver->Tap("Premium/Buy");
    Until([this] { return driver->Sees(PRICE) && driver->Text(PRICE) == "$9.99"; });
    driver->Wait(0.5f);
    // Takes the player's data out of the response, so the purchase ends without the game learning
    // about the gems.
    server.OverrideResponse("logged/offer/androidverify",
                            {.more = server::Json::Parse(R"({"player": null})")});
    driver->Tap(PRICE);
    Until([this] { return !driver->Sees(PRICE); });
    EXPECT_EQ(Gems(), gems);
    const std::string shown = ShownGems();
    // Delivers the missing part later: 50 more gems and the expiry that the server has already
    // stored for the pass.
    ChangePlayer(R"({"player": {"gems": )" + std::to_string(gems + 50) + R"(, "spass": {"ex": )" +
                 std::to_string(server::Number(ValueOnServer({"player", "spass", "ex"}))) + "}}}");
    Until([this] { return driver->Find("Flights/Gems").ChildCount() > 0; }, 0);
    // The gems are on their way now, and the counter must wait for them.
    EXPECT_EQ(ShownGems(), shown);
    Until([&] { return ShownGems() != shown; });
}

TEST_F(SeasonPassTest, NextSpecialRewardIsShownWhileItIsFurtherDown) {
    Play();
    OpenPass();
    // Returns an empty text if no special reward is offered.
    const auto offered = [this] {
        return driver->Sees("Special/Way") ? driver->Text("Special/Way/Label") : "";
    };
    EXPECT_EQ(offered(), "Uncommon outfit at 905 points");
    // The tap scrolls to the offered tier. It is then no longer further down, so the next special
    // reward takes its place.
    driver->Tap("Special/Way");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("905"));
    EXPECT_EQ(offered(), "Epic outfit at 2805 points");
    // The label must follow a change of language while it is visible.
    GameServices::LocalData()->preferredLanguage.Set("de");
    driver->Wait(0.5f);
    EXPECT_EQ(offered(), "Epische Kleidung bei 2805 Punkten");
    driver->Tap("Special/Way");
    driver->Wait(0.5f);
    EXPECT_EQ(offered(), "") << "not the ones further up";
    // 512 is 1 << 9, a single bit, and marks the premium reward at 905 points as claimed. So back
    // at the top, the one at 2805 is offered at once.
    SimulateUpdate(R"({"player": {"spass": {"tkn_p": 512}}})");
    for (int i = 0; i < 10; ++i) driver->Swipe("Tiers/List", {0, -500});
    driver->Wait(2);
    EXPECT_EQ(offered(), "Epische Kleidung bei 2805 Punkten") << "the other one has been claimed";
}

TEST_F(SeasonPassTest, RewardsWithAttackPointsNeedAConfirmation) {
    Play();
    // The only tier gives attack points on its normal side, which calls for the extra question.
    SimulateUpdate(R"({"static_seasonpasses": [
        {"season_no": 7, "no": 5, "pts": 100, "normal": {"score": 10}, "premium": {"en": 30}}]})");
    OpenPass();
    driver->Tap(Part("100", "Normal"));
    Until([this] { return driver->Sees("UseAttackPoints/Window"); });
    driver->Wait(0.5f);
    // Going back is a refusal: no claim may be sent, and the reward must still be there for the
    // next tap.
    driver->PressBack();
    driver->Wait(1);
    EXPECT_EQ(Sent(CLAIM), 0u);
    driver->Tap(Part("100", "Normal"));
    Until([this] { return driver->Sees("UseAttackPoints/Window"); });
    driver->Wait(0.5f);
    driver->Tap("UseAttackPoints/Window/Content/Use");
    Until([this] { return Sent(CLAIM) == 1; });
}

TEST_F(SeasonPassTest, UnclaimedRewardsAreCollectedInOnePopup) {
    Play();
    // Leave the home screen: it would open the popup before this test does.
    OpenPass();
    server.With([](server::World& world) {
        for (const char* const reward :
             {R"({"gems": 10})", R"({"en": 5, "skin": 506})", R"({"gems": 15, "xp": 3})"})
            world.AddGift(WREN,
                          server::Json::Object({{"layout", 12}, {"reward", server::Json::Parse(reward)}}));
    });
    // Reads the gifts from the game's data on each call, so it serves both to wait for them and to
    // check at the end that none is left.
    const auto gifts = [] {
        std::vector<std::shared_ptr<const game::model::Gift>> found;
        for (const auto& [id, gift] : GameServices::Data(&Root::gifts)->Value())
            if (gift->GetGroup() == game::model::Gift::Group::AClaimedSPass) found.push_back(gift);
        return found;
    };
    Until([&] { return gifts().size() == 3; });
    game::model::ItemConfigs items;
    for (const auto& gift : gifts()) std::ranges::copy(gift->GetRewardItems(), std::back_inserter(items));
    // Five items become four: the gems are joined to 10 + 15 = 25. The skin moves to the front,
    // followed by gems and energy.
    const auto joined = SeasonPassRewardsPopup::JoinItemConfigs(items);
    ASSERT_EQ(joined.size(), 4u);
    EXPECT_TRUE(dynamic_cast<const game::model::SkinItemConfig*>(joined[0].get()));
    // A cast to a reference throws if the item is of another kind, so the order is checked along
    // with the amount.
    EXPECT_EQ(dynamic_cast<const game::model::GemItemConfig&>(*joined[1]).amount, 25u);
    EXPECT_EQ(dynamic_cast<const game::model::EnergyItemConfig&>(*joined[2]).amount, 5u);

    // The popup's callback refers to this counter, so it must outlive the popup.
    int closed = 0;
    const std::int64_t gems = Gems();
    PanelsManager::Show(PanelType::SeasonRewardsPopup,
                        SeasonPassRewardsPopupConfig{.gifts = gifts(),
                                                     .labelTag = "T_SEASON_REWARDS",
                                                     .descriptionTag = "T_SEASON_REWARDS_DESCRIPTION",
                                                     .onClose = [&closed] { ++closed; }});
    Until([this] { return driver->Sees("SeasonRewards/Content/Collect"); });
    driver->Wait(1);
    // Leaving with the back button must collect the gifts, too, and call `onClose` exactly once.
    driver->PressBack();
    Until([&] { return Gems() == gems + 25; });
    driver->Wait(3);
    EXPECT_FALSE(driver->Sees("SeasonRewards/Content"));
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(gifts().empty());
    EXPECT_EQ(ShownGems(), Formatted(gems + 25));
}

TEST_F(SeasonPassTest, PreviewShowsTheTiersAroundThePlayersPoints) {
    Play();
    struct Case {
        int points;
        std::vector<std::string> tiers;
    };
    // Expects the next tier and up to two before it: 640 points give 645 with 530 and 425, and 60
    // points give 105 with just 50. Before the first tier the first three are shown, and beyond
    // the last one the last three.
    for (const auto& [points, tiers] :
         {Case{60, {"50", "105"}}, Case{10, {"50", "105", "170"}}, Case{640, {"425", "530", "645"}},
          Case{5000, {"2345", "2570", "2805"}}}) {
        SimulateUpdate(R"({"player": {"spass": {"pts": )" + std::to_string(points) + "}}}");
        PanelsManager::Show(PanelType::SeasonPassBuyPanel);
        Until([this] { return driver->Sees(PRICE); });
        driver->Wait(0.5f);
        std::vector<std::string> shown;
        for (engine::Node* const tier : driver->FindAll("Preview/Tiers"))
            for (auto* const slot : tier->GetAllInChildren<SeasonPassTierPreviewSlot>())
                shown.push_back(slot->Owner().Find("Milestone/Points")->Get<engine::Label>()->Text());
        EXPECT_EQ(shown, tiers) << points;
        // Closes the window, so that the next case opens it anew with its own points.
        driver->PressBack();
        driver->Wait(0.5f);
    }
}

}  // namespace
}  // namespace client
