/*
 * Checks the notification that tells the player about full energy, and the token with which the
 * server can reach the device. The energy is changed at the server, the game recalculates when it
 * will be full, and the device's list of scheduled notifications must follow. The token is read
 * directly from the server's world, since the game shows it nowhere.
 */
#include "framework/core/Logger.h"
#include "game/model/Root.h"
#include "game/rules/PlayerHandler.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using server::World;

class NotificationsTest : public GameOnDevice {
protected:
    platform::HostNotifications& Device() { return outside->notifications; }
    void SetEnergy(std::int64_t energy) { Happen("setenergy", energy); }
    std::string TokenAtServer() {
        std::string token;
        server.With([&](World& world) { token = world.FindPlayer(WREN)->notificationToken; });
        return token;
    }
    /// Seconds until the energy is full.
    static std::int64_t Wait() {
        return GameServices::GetService<game::PlayerHandler>()->MaxEnergyTimestamp() -
               GameServices::GetCurrentTimestamp();
    }
};

TEST_F(NotificationsTest, SchedulesANotificationForWhenTheEnergyIsFull) {
    Start();
    EnterHome();
    SetEnergy(40);
    Until([this] {
        const auto scheduled = Device().Scheduled();
        if (scheduled.size() != 1) return false;
        // The notification may come 0 to 2 seconds after the energy is full: for a wait of 4000
        // seconds, 4000 to 4002 are accepted.
        const auto wait = std::chrono::floor<std::chrono::seconds>(scheduled[0].time -
                                                                   driver->GetEngine().GetClock().Wall());
        return std::abs(wait.count() - Wait() - 1) <= 1 && Wait() > 3600;
    });
    EXPECT_EQ(Device().Scheduled()[0].title, "Fully charged!");
    Until([this] { return !TokenAtServer().empty(); });
    framework::Logger& log = *framework::Services::Log();
    // Entries may not have reached the file yet. Without the flush, a token in the log could be
    // missed.
    ASSERT_TRUE(log.Files().Flush(std::chrono::minutes(1)));
    EXPECT_EQ(log.Files().ReadCurrent()->find(TokenAtServer()), std::string::npos);

    SetEnergy(100);
    Until([this] { return Device().Scheduled().empty(); });

    // The notification remains when the game is closed, even right after it was changed.
    SetEnergy(99);
    Until([] { return Wait() > 0; });
    driver->Step(2);
    GameServices::LocalData()->preferredLanguage.Set("de");
    driver->Step(2);
    driver->GetEngine().Quit();
    driver->Step();
    // The login stays unanswered, so the game runs with its texts but without the player's energy.
    // It must not remove the notification in this state.
    server.OverrideResponse("logged/player/init", {.isHeld = true});
    Start();
    Until([] { return GameServices::Data(&game::model::Root::staticClientStrings) != nullptr; });
    driver->Wait(1.5f);
    ASSERT_EQ(Device().Scheduled().size(), 1u);
    EXPECT_EQ(Device().Scheduled()[0].title, "Volle Energie!");
}

TEST_F(NotificationsTest, SendsTheTokenAgainWhenAnotherPlayerLogsIn) {
    constexpr std::int64_t MIRA = 1002;
    Start();
    EnterHome();
    Until([this] { return !TokenAtServer().empty(); });
    Happen("become", MIRA);
    Until([this] {
        std::string token;
        server.With([&](World& world) { token = world.FindPlayer(MIRA)->notificationToken; });
        // The first player's token isn't empty after the wait above, so two empty tokens can't end
        // this one.
        return token == TokenAtServer();
    });
}

}  // namespace
}  // namespace client
