/*
 * Drives the battle screen against a test server and checks how the multiplier button, its hint
 * and the roll button react to the player's energy. The fixture enters the battle before each test
 * body runs. Energy is changed on the server, and HaveEnergy returns only when the client's data
 * has the new amount, so later taps are judged by it. The tests then read shown texts or count the
 * requests sent.
 */
#include <regex>

#include "client/battle/BattlePlayButton.h"
#include "game/actions/Gameplay.h"
#include "tests/client/SentRequests.h"
#include "tests/client/account/AccountFixture.h"

namespace client {
namespace {

/// Tests the multiplier with different amounts of energy. Its steps are x1, x2, x5, x10 and x20.
class RollMultiplierTest : public AccountFixture {
protected:
    RollMultiplierTest() {
        // End the promotion in which players without energy get an offer.
        server.With([](server::World& world) {
            world.Change(*world.FindPlayer(WREN), server::Json::Parse(R"({"shop_promo": {"4": 1}})"));
        });
        EnterBattle();
    }

    void HaveEnergy(int energy) {
        server.With([energy](server::World& world) {
            world.Change(*world.FindPlayer(WREN),
                         server::Json::Object({{"player", server::Json::Object({{"en", energy}})}}));
        });
        // The change reaches the client with a delay. Without this wait, the next tap could still
        // be judged by the old energy.
        Until([energy] {
            return GameServices::Data(&game::model::Root::player, &game::model::Player::energy) == energy;
        });
    }
    // Collects the label after each tap, with a space behind it, so expected texts end in a space.
    // The label before the first tap is not included: from x1 with 12 energy, Taps(3) gives "x2 x5
    // x10 ".
    std::string Taps(int count) {
        std::string shown;
        for (; count > 0; --count) {
            driver->Tap("Dice/Multiplier");
            shown += driver->Text("Dice/Multiplier") + " ";
        }
        return shown;
    }
};

TEST_F(RollMultiplierTest, OffersTheStepsThatTheEnergyCovers) {
    HaveEnergy(7);
    // With 7 energy x10 is out of reach, so the third tap goes from x5 back to x1.
    EXPECT_EQ(Taps(4), "x2 x5 x1 x2 ");
    HaveEnergy(12);
    // The taps go on from x2, where the previous ones ended.
    EXPECT_EQ(Taps(3), "x5 x10 x1 ");

    auto& multiplier = driver->Find<RollMultiplier>("Dice/Multiplier");
    // While the multiplier is saved, the steps for 12 energy stay on offer although the energy
    // falls to 3. Once it is released, only x1 and x2 are left.
    multiplier.SaveMultiplier(true);
    HaveEnergy(3);
    EXPECT_EQ(Taps(4), "x2 x5 x10 x1 ") << "the dice began to roll with more energy";
    multiplier.SaveMultiplier(false);
    EXPECT_EQ(Taps(2), "x2 x1 ");
}

TEST_F(RollMultiplierTest, IsRememberedForEachPlayer) {
    constexpr std::int64_t MIRA = 1002;
    HaveEnergy(12);
    Taps(3);
    GoHome();
    EnterBattle();
    EXPECT_EQ(driver->Text("Dice/Multiplier"), "x10");

    // Another player logs in while the battle panel still exists.
    server.With([](server::World& world) { LogIn(world, world.Enter(MIRA)); });
    GameServices::Gameplay()->gameActions.Restart();
    // Until the data belongs to the new player, the checks below could still see the previous
    // player's multiplier.
    Until([] { return GameServices::Data(&game::model::Root::player, &game::model::Player::id) == MIRA; });
    EnterHome();
    EnterBattle();
    EXPECT_EQ(driver->Text("Dice/Multiplier"), "x1");
}

TEST_F(RollMultiplierTest, BrieflyShowsAHintForAHigherStep) {
    driver->Wait(3);
    // Reports whether the new amount brings up a hint. Only a rise that reaches a further step
    // does: 4 to 6 reaches x5, while 6 to 7 reaches nothing new. After a fall to 4, reaching 6
    // counts again.
    const auto gain = [this](int energy) {
        HaveEnergy(energy);
        driver->Find<RollMultiplier>("Dice/Multiplier").SetupTooltip();
        driver->Step(2);
        return driver->Sees("Tooltip/Bubble");
    };
    EXPECT_FALSE(gain(4));
    EXPECT_TRUE(gain(6));
    EXPECT_EQ(driver->Text("Tooltip/Bubble"), "Now you can roll\nx5");
    // The old bubble has to be gone, or it would be mistaken for a hint from the next gain.
    driver->Wait(3.1f);
    EXPECT_FALSE(driver->Sees("Tooltip/Bubble"));
    EXPECT_FALSE(gain(7));
    EXPECT_FALSE(gain(4));
    EXPECT_TRUE(gain(6));
}

TEST_F(RollMultiplierTest, HintStaysAfterEnergyWasWon) {
    // This just covers x20, so the energy spent on a roll puts that step out of reach and the
    // energy won by the second roll brings it back.
    HaveEnergy(20);
    driver->Wait(4);
    server.With([](server::World& world) { world.luck.dice = {{1, 4, 6}, {3, 3, 3}}; });
    driver->Tap("Dice/Roll");
    Until([this] { return driver->Sees("Result/Plate"); });
    driver->Wait(1);
    driver->Tap("Dice/Roll");
    Until([this] { return driver->Sees("Tooltip/Bubble"); });
    driver->Wait(2.5f);
    EXPECT_TRUE(driver->Sees("Tooltip/Bubble"));
    EXPECT_EQ(driver->Text("Tooltip/Bubble"), "Now you can roll\nx20");
}

TEST_F(RollMultiplierTest, HintIsNotRepeatedAfterReturning) {
    driver->Wait(4);
    for (int i = 0; i < 3; ++i) {
        driver->Tap("BottomMenu/Home");
        driver->Wait(1);
        driver->Tap("Fight/Go");
        driver->Wait(1);
        // Without this check, a missing bubble could also mean that the battle was never entered.
        EXPECT_TRUE(driver->Sees("Dice/Roll"));
        EXPECT_FALSE(driver->Sees("Tooltip/Bubble"));
    }
}

TEST_F(RollMultiplierTest, RollWithoutEnoughEnergyShowsAMessage) {
    const auto rollInVain = [this](const char* says) {
        driver->Tap("Dice/Roll");
        Until([&] { return driver->Sees(says); });
        EXPECT_FALSE(driver->Sees("You don't have enough energy."));
        // Let the message disappear, so that the next call waits for a new one.
        driver->Wait(4);
    };
    HaveEnergy(12);
    EXPECT_EQ(Taps(3), "x2 x5 x10 ");
    // The multiplier is still x10, which 3 energy can't pay for, although a lower step would do.
    HaveEnergy(3);
    // The first time, the game asks the server, which may have an offer.
    for (int i = 0; i < 2; ++i) rollInVain("Not enough energy. Lower the multiplier or wait a bit.");
    HaveEnergy(0);
    driver->Tap("Dice/Roll");
    Until([this] { return driver->Sees("Alert"); });
    const std::string alert = driver->Text("Alert");
    // The remaining time depends on the moment of the roll, so a range of minutes is accepted,
    // such as "Out of energy! More in 2m 15s."
    EXPECT_TRUE(std::regex_match(alert, std::regex("Out of energy! More in [1-3]m [0-9]+s\\."))) << alert;
    driver->Wait(4);
    HaveEnergy(50);
    driver->Tap("Dice/Roll");
    Until([this] { return driver->Sees("Result/Plate"); });
}

TEST_F(RollMultiplierTest, RollWithoutEnergyShowsAnOfferFromTheServer) {
    HaveEnergy(0);
    // The server keeps quiet, so that the test can send the response and the offer separately.
    server.OverrideResponse("logged/battle/move", {.isSilent = true});
    driver->Tap("Dice/Roll");
    Until([this] { return Sent("logged/battle/move") > 0; });
    const auto request = SentRequests(server, "logged/battle/move").front();
    // The response carries the id of the recorded request, so that it counts as the answer to that
    // roll.
    server.SendRaw(R"({"req_id": )" + std::to_string(server::Value(request, "req_id")) + "}");
    driver->Step(3);
    server.SendRaw(R"({"shop_promo": {"4": 2000000000}})");
    Until([this] { return driver->Sees("EnergyOffer/Window"); });
}

TEST_F(RollMultiplierTest, AutomaticRollsDoNotStartWithoutEnergy) {
    const auto rolls = [this] { return Sent("logged/battle/move"); };
    HaveEnergy(0);
    driver->Press("Dice/Roll");
    driver->Wait(0.9f);
    driver->Release();
    driver->Wait(0.2f);
    EXPECT_FALSE(driver->Sees("Auto-roll is on"));
    // Holding the button still sends one ordinary roll request, even without energy.
    Until([&] { return rolls() == 1; });
    driver->Wait(1);

    // With enough energy this is a normal roll, so the next one has to wait for it.
    HaveEnergy(50);
    driver->Tap("Dice/Roll");
    Until([&] { return rolls() == 2; });
    driver->Tap("Dice/Roll");
    driver->Wait(0.3f);
    EXPECT_EQ(rolls(), 2u);
}

}  // namespace
}  // namespace client
