#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

/// The first screen as players use it.
class HomeTest : public GameOnDevice {
protected:
    HomeTest() {
        Start();
        EnterHome();
        Until([this] { return Score() > 0; });
    }

    int Score() { return std::stoi("0" + driver->Text("Own/Score")); }
    void WaitFor(const std::string& target) {
        Until([&] { return driver->Sees(target); }, 0.02f);
    }
    void Happen(std::string_view what, std::int64_t number = 0) {
        server.With([&](server::World& world) { world.Happen(what, *world.FindPlayer(WREN), number); });
    }
};

TEST_F(HomeTest, LeadsToTheBattleAndItsOpenLine) {
    EXPECT_TRUE(driver->Sees("Line 3 of 5"));
    driver->Tap("Content/Battle");
    WaitFor("BattlePreview/Content/Header");
    driver->Wait(0.5f);
    driver->Tap("BottomMenu/Home");
    WaitFor("Fight/Go");
    driver->Wait(0.5f);
    driver->Tap("Fight/Go");
    WaitFor("Dice/Roll");
}

TEST_F(HomeTest, WithoutABattleItSaysWhatComesNext) {
    Happen("battleend");
    WaitFor("Next battle");
    EXPECT_FALSE(driver->Sees("Fight/Go"));
    EXPECT_TRUE(driver->Sees("Begins in"));
    Happen("battlestart");
    WaitFor("Line 1 of 5");
    driver->Tap("Fight/Go");
}

TEST_F(HomeTest, TheMenuLeadsToPanelsAndBack) {
    driver->Tap("BottomMenu/Settings");
    WaitFor("Settings/Window");
    driver->Wait(0.5f);
    driver->Tap("Settings/Window/Close");
    driver->Wait(0.5f);
    driver->Tap("BottomMenu/Guilds");
    WaitFor("GuildSearch");
    driver->Wait(0.5f);
    driver->Tap("GuildSearch/Back");
    driver->Wait(0.5f);
    driver->Tap("Fight/Go");
}

}  // namespace
}  // namespace client
