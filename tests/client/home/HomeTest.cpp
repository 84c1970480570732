#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

constexpr int ATTACK = 1, CRIT = 2, XP = 4;

/// The first screen as players use it.
class HomeTest : public GameOnDevice {
protected:
    HomeTest() {
        Start();
        EnterHome();
        Until([this] { return Score() > 0; });
    }

    int Score() { return std::stoi("0" + driver->Text("Own/Score")); }
    std::string Energy() { return driver->Text("TopBar/Bar/Energy"); }
    void WaitFor(const std::string& target) {
        Until([&] { return driver->Sees(target); }, 0.02f);
    }
    void Happen(std::string_view what, std::int64_t number = 0) {
        server.With([&](server::World& world) { world.Happen(what, *world.FindPlayer(WREN), number); });
    }
    void ExpectRoll(int face) {
        server.With([&](server::World& world) { world.luck.dice.push_back({face, face, face}); });
    }
};

TEST_F(HomeTest, ARollCountsOnceTheDiceHaveShownIt) {
    const int score = Score();
    ExpectRoll(ATTACK);
    server.React("logged/battle/move", {.delay = std::chrono::milliseconds(300)});
    driver->Tap("Dice/Roll");
    driver->Wait(1);
    // The dice are in the air, so this does nothing.
    driver->Tap("Dice/Roll");
    Until([this] { return server.Tasks().back() == "logged/battle/move"; });
    EXPECT_EQ(Score(), score);
    Until([&] { return Score() > score; }, 0.02f);
    EXPECT_EQ(driver->Text("Dice/Result"), "+" + std::to_string(Score() - score));
    driver->Wait(2);
    EXPECT_EQ(Energy(), "73/100");
    driver->Tap("Dice/Roll");
}

TEST_F(HomeTest, NoResultEndsTheRolling) {
    for (const int face : {2, 3, 4, 5, 6, 7, 1}) {
        SCOPED_TRACE(face);
        const int score = Score();
        const bool scores = face <= CRIT;
        ExpectRoll(face);
        driver->Tap("Dice/Roll");
        // The dice tumble until the server has answered.
        const int end = driver->GetEngine().GetClock().Frame() + 200;
        Until([&] { return driver->GetEngine().GetClock().Frame() >= end; }, 0.02f);
        EXPECT_EQ(Score() > score, scores);
    }
}

TEST_F(HomeTest, ANewLevelIsCelebratedAfterTheRollThatBroughtIt) {
    Happen("xp", 1749);
    driver->Wait(0.5f);
    ExpectRoll(XP);
    driver->Tap("Dice/Roll");
    WaitFor("LevelUp");
    EXPECT_TRUE(driver->Sees("Dice/Result"));
}

TEST_F(HomeTest, RollsThatFailOrAreLostLeaveTheDiceFree) {
    const auto rolls = [this] { return std::ranges::count(server.Tasks(), "logged/battle/move"); };
    // As soon as nothing covers the button any more.
    const auto rollAgain = [&] {
        const auto before = rolls();
        const auto tap = [&] {
            try {
                driver->Tap("Dice/Roll");
            } catch (const engine::DriverError&) {
            }
            return rolls() > before;
        };
        Until(tap, 0.02f);
    };
    server.React("logged/battle/move", {.error = "not now"});
    driver->Tap("Dice/Roll");
    WaitFor("not now");
    server.React("logged/battle/move", {.isHangingUp = true});
    rollAgain();
    server.ForgetRequests();
    Until([this] { return std::ranges::count(server.Tasks(), "logged/player/init") > 0; }, 0.02f);
    rollAgain();
}

TEST_F(HomeTest, WithoutABattleItSaysWhatComesNext) {
    Happen("battleend");
    WaitFor("Next battle");
    EXPECT_THROW(driver->Tap("Dice/Roll"), engine::DriverError);
    EXPECT_TRUE(driver->Sees("Begins in"));
    Happen("battlestart");
    WaitFor("Line 1 of 5");
    driver->Tap("Dice/Roll");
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
    driver->Tap("Dice/Roll");
}

}  // namespace
}  // namespace client
