/*
 * Plays through the popups for a new level and for a gift from a link, and compares the top bar
 * before and after the rewards are collected. The fixture starts the game and waits for the top
 * bar. Each test then lets something happen on the server or adds a link, waits for the popup,
 * reads its texts and closes it. The expected numbers build on each other within a test, so the
 * order of the steps matters.
 */
#include "client/core/GameServices.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/DeepLinks.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

/// The top bar counts a popup's rewards only after the player has collected them.
class PopupsTest : public GameOnDevice {
protected:
    PopupsTest() {
        Start();
        Until([this] { return driver->Sees("TopBar"); });
        driver->Wait(1.5f);
    }

    /// Also waits for the popup's buttons, which appear last.
    void WaitForPopup(const char* popup, Where where = Where::current()) {
        UntilSeen(popup, where);
        driver->Wait(2.5f);
    }
    std::string EnergyAndGems() {
        return driver->Text("TopBar/Bar/Energy") + " " + driver->Text("TopBar/Bar/Gems");
    }
};

TEST_F(PopupsTest, LevelUpRewardsAreCountedWhenCollected) {
    // A level brings 10 energy and 5 gems. The bar starts at 74 and 1 280, as the other tests
    // show, and so reaches 84 and 1 285.
    Happen("xp", 4000);
    WaitForPopup("LevelUp");
    driver->SavePicture(testing::TempDir() + "level_up.png");
    EXPECT_EQ(driver->Text("Star/Level"), "25");
    EXPECT_EQ(driver->Text("Stats/Attack/Values/Value"), "92");
    EXPECT_EQ(driver->Text("Stats/Attack/Values/Gain"), "+3");
    EXPECT_EQ(driver->Text("LevelUp/Content/Experience"), "2 250 / 5 000");
    driver->Tap("Collect");
    driver->Wait(3);
    EXPECT_FALSE(driver->Sees("LevelUp"));
    EXPECT_EQ(EnergyAndGems(), "84/100 1 285");
    // The new XP also leads to this popup, which has to be closed before the next level can be
    // tested.
    WaitForPopup("GuildRankingPositionChanged");
    driver->Tap("GuildRankingPositionChanged/Window/Content/Ok");
    driver->Wait(0.5f);

    // The popup has been loaded by now, so it opens at once even on a slow device.
    Happen("xp", 5000);
    WaitForPopup("LevelUp");
    EXPECT_EQ(driver->Text("Star/Level"), "26");
    EXPECT_EQ(EnergyAndGems(), "84/100 1 285");
    // Leaving with the back button collects the rewards, just like the button in the popup.
    driver->PressBack();
    driver->Wait(3);
    EXPECT_EQ(EnergyAndGems(), "94/100 1 290");
}

TEST_F(PopupsTest, SuccessiveLevelsShareOnePopup) {
    // Waits until the game's own data has the new level, so that each rise arrives as a separate
    // update.
    const auto rise = [this](std::int32_t level) {
        Happen("xp", 5000);
        Until([level] {
            return GameServices::Data(&game::model::Root::player, &game::model::Player::level) == level;
        });
    };
    // The second level is reached before the popup counts the XP, the third when it has finished.
    rise(25);
    rise(26);
    WaitForPopup("LevelUp");
    rise(27);
    driver->Wait(1.5f);
    EXPECT_EQ(driver->Text("Star/Level"), "27");
    // The first 5 000 XP end 3 250 into level 25. The next ones end 8 250 - 5 000 = 3 250 into
    // level 26, and the last ones 8 250 - 5 200 = 3 050 into level 27.
    EXPECT_EQ(driver->Text("LevelUp/Content/Experience"), "3 050 / 5 400");
    // The value stays the one from before the first rise, and the gain adds up to 3 levels of 3
    // points.
    EXPECT_EQ(driver->Text("Stats/Attack/Values/Value"), "92");
    EXPECT_EQ(driver->Text("Stats/Attack/Values/Gain"), "+9");
    EXPECT_EQ(driver->Text("Rewards/Energy"), "30");
    EXPECT_EQ(driver->Text("Rewards/Gems"), "15");
    EXPECT_EQ(EnergyAndGems(), "74/100 1 280");
    driver->Tap("Collect");
    driver->Wait(3);
    EXPECT_FALSE(driver->Sees("LevelUp"));
    // Rewards may lift the energy above its limit: 74 + 30 = 104.
    EXPECT_EQ(EnergyAndGems(), "104/100 1 295");
}

TEST_F(PopupsTest, SimultaneousLevelsShareOnePopup) {
    server.With([](server::World& world) {
        // Both rises happen within one call, so the popup must cover two levels from the start: 2
        // * 3 attack, 2 * 10 energy and 2 * 5 gems.
        for (int i = 0; i < 2; ++i) world.Happen("xp", *world.FindPlayer(WREN), 5000);
    });
    WaitForPopup("LevelUp");
    EXPECT_EQ(driver->Text("Stats/Attack/Values/Value"), "92");
    EXPECT_EQ(driver->Text("Stats/Attack/Values/Gain"), "+6");
    EXPECT_EQ(driver->Text("Rewards/Energy"), "20");
    EXPECT_EQ(EnergyAndGems(), "74/100 1 280");
    driver->Tap("Collect");
    driver->Wait(3);
    EXPECT_EQ(EnergyAndGems(), "94/100 1 290");
}

TEST_F(PopupsTest, AGiftFromALinkIsHandedOver) {
    const auto open = [this](const char* link) {
        GameServices::GetService<game::DeepLinks>()->Add("friend", link);
        WaitForPopup("RewardsPopup");
    };
    open("spring");
    driver->SavePicture(testing::TempDir() + "rewards.png");
    EXPECT_EQ(driver->Text("RewardsPopup/Content/Title"), "A gift for you!");
    EXPECT_EQ(driver->Text("Items/Item"), "30");
    driver->Tap("Collect");
    driver->Wait(3);
    EXPECT_EQ(EnergyAndGems(), "104/100 1 280");

    open("summer");
    // The second gift of 30 energy is not in the bar while its popup is open. Collecting it gives
    // 104 + 30 = 134.
    EXPECT_EQ(EnergyAndGems(), "104/100 1 280");
    driver->Tap("Collect");
    driver->Wait(3);
    EXPECT_EQ(EnergyAndGems(), "134/100 1 280");
}

}  // namespace
}  // namespace client
