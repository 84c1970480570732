/*
 * Runs the game against a test server and reads the top bar as a player would see it. The fixture
 * starts the game and waits for the bar, so each test begins with the player's values loaded. The
 * second test follows a reward from the server's change through the model and the popup to the
 * bar, which may count it only after the tap on Collect.
 */
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

class TopBarTest : public GameOnDevice {
protected:
    TopBarTest() {
        Write("panels/shop.json", "{}");
        Start();
        Until([this] { return driver->Sees("TopBar"); });
    }
};

TEST_F(TopBarTest, PlayerValuesAreShownImmediately) {
    driver->SavePicture(testing::TempDir() + "top_bar.png");
    EXPECT_EQ(driver->Text("TopBar/Bar/Level/PlayerName"), "Wren");
    EXPECT_EQ(driver->Text("TopBar/Bar/Avatar/Level"), "24");
    EXPECT_EQ(driver->Text("TopBar/Bar/Energy"), "74/100");
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), "1 280");
    EXPECT_EQ(driver->Text("TopBar/Bar/Shields"), "3");
}

TEST_F(TopBarTest, PopupRewardsAreCountedWhenCollected) {
    driver->Wait(1.5f);
    const std::string before = driver->Text("TopBar/Bar/Gems");
    // The new totals equal the old ones plus the popup's rewards: 1280 + 40 = 1320 gems and 74 +
    // 21 = 95 energy.
    server.With([](server::World& world) {
        world.Change(*world.FindPlayer(WREN),
                     server::Json::Object({{"player", server::Json::Object({{"gems", 1320}, {"en", 95}})}}));
    });
    // The popup opens only once the model has the new gems, so from here on the bar could show
    // them too early.
    Until([] { return ValueOf(GameServices::Data(&game::model::Root::player)->gems) == 1320; });
    PanelsManager::Show(PanelType::RewardsPopup,
                        RewardsPopupConfig{.rewards = {std::make_shared<game::model::GemItemConfig>(40),
                                                       std::make_shared<game::model::EnergyItemConfig>(21)},
                                           .label = "For you"});
    // Run enough frames for the top bar to show the gain, if it didn't wait for the popup to load.
    driver->Step(40);
    Until([this] { return driver->Sees("RewardsPopup/Content/Collect"); });
    driver->Wait(2);
    // The model has held 1320 since before the popup opened, so an unchanged text means that the
    // bar is holding the gain back.
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), before);
    driver->Tap("RewardsPopup/Content/Collect");
    // Twelve pictures 0.2 s apart cover 2.4 s, which is also the time the bar gets to reach the
    // new totals. Numbering from 10 keeps the names in order.
    for (int frame = 0; frame < 12; ++frame) {
        driver->SavePicture(testing::TempDir() + "flight_" + std::to_string(10 + frame) + ".png");
        driver->Wait(0.2f);
    }
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), "1 320");
    EXPECT_EQ(driver->Text("TopBar/Bar/Energy"), "95/100");
}

}  // namespace
}  // namespace client
