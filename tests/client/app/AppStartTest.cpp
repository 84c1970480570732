/*
 * Plays the start of the game against the test server: from the loading screen into a battle with
 * one roll, and two restarts in quick succession. The screen shows what the player gets, and the
 * server's list of tasks shows what the client really sent. The fixture starts the game in its
 * constructor, so the tests begin while it is still loading.
 */
#include "game/model/Events.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

class AppStartTest : public GameOnDevice {
protected:
    explicit AppStartTest(std::int64_t guest = WREN) : GameOnDevice(guest) { Start(); }
};

TEST_F(AppStartTest, LeadsFromTheLoadingScreenToARollInTheBattle) {
    EXPECT_TRUE(driver->Sees("Loading"));
    Until([this] { return driver->Sees("PlayerName"); });
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Loading"));
    EXPECT_EQ(driver->Text("PlayerName"), "Wren");
    const std::string energy = driver->Text("TopBar/Bar/Energy/Label");
    driver->SavePicture(testing::TempDir() + "start.png");

    driver->Tap("Fight/Go");
    Until([this] { return driver->Sees("Dice/Roll"); });
    driver->Wait(0.5f);
    driver->Tap("Dice/Roll");
    // Compares with the text read before the battle, so a change by whatever amount ends the wait.
    Until([&] { return driver->Text("TopBar/Bar/Energy/Label") != energy; });
    // The changed label alone doesn't prove that the move has reached the server.
    Until([this] {
        const std::vector<std::string> tasks = server.Tasks();
        return std::ranges::find(tasks, "logged/battle/move") != tasks.end();
    });
}

TEST_F(AppStartTest, TwoRestartsAtOnceLogInOnce) {
    Until([this] { return driver->Sees("PlayerName"); });
    driver->Wait(0.5f);
    // Drops the login of the first start, which would otherwise be counted below.
    server.ForgetRequests();
    for (int i = 0; i < 2; ++i) {
        game::model::RaiseEvent<game::model::GameStateEventData>(game::model::GameState::Startup);
        driver->Step();
    }
    EXPECT_TRUE(driver->Sees("Loading"));
    Until([this] { return !driver->Sees("Loading"); });
    driver->Wait(0.5f);
    const std::vector<std::string> tasks = server.Tasks();
    EXPECT_EQ(std::ranges::count(tasks, "logged/player/init"), 1) << testing::PrintToString(tasks);
}

}  // namespace
}  // namespace client
