/*
 * Runs the client app together with a server in the same process and plays from the loading screen
 * to the first roll, then restarts twice in a row. The constructor writes a settings file with the
 * server's addresses, creates the engine, provides its services and loads the main scene. After
 * that, the tests alternate between running frames and looking at the screen or at the server's
 * list of tasks.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "client/app/ClientApp.h"
#include "client/core/GameServices.h"
#include "engine/data/LoadScene.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"
#include "platform/keystore/FileKeyStore.h"
#include "server/GameServer.h"
#include "tests/driver/Driver.h"
#include "tests/framework/core/TempFolder.h"
#include "tests/platform/RecordingSystem.h"

namespace client {
namespace {

/// The game as it starts on a device, with a server of its own.
class StartTest : public testing::Test {
protected:
    // The order counts: the settings file has to exist before the driver gets its folder, and the
    // key store and the system are in place before the scene is loaded.
    StartTest() {
        std::filesystem::create_directory(folder.path / "settings");
        // Both entries point to the same test server, so it doesn't matter which one the game
        // picks. The stream is a temporary object, so the file is closed at the end of the
        // statement.
        std::ofstream(folder.path / "settings/game.json")
            << R"({"asset": "GameSettings", "urlProd": )" << Addresses() << R"(, "urlDev": )" << Addresses()
            << "}";
        driver.emplace(engine::Driver::Config{.dataFolder = folder.path / "data",
                                              .registerTypes = ClientApp::RegisterTypes,
                                              .contentFolders = {folder.path}});
        driver->GetEngine().Provide<platform::IKeyStore>(keys);
        system.emplace(driver->GetEngine());
        engine::LoadScene("main");
    }

    // Returns a JSON object rather than a string, so it goes into the settings file without quotes
    // around it.
    std::string Addresses() const {
        return R"({"webService": ")" + server.WebSocketUrl() + R"(", "http": ")" + server.HttpUrl() + R"("})";
    }

    /// The server lives in real time.
    void Until(const std::function<bool()>& condition) {
        // A steady clock isn't affected by changes of the system time. After 60 seconds the
        // assertion fails the test but leaves just this function, so the caller continues with its
        // next line.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!condition()) {
            ASSERT_LT(std::chrono::steady_clock::now(), end);
            driver->Step(1, 0.002f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    // Members are destroyed in reverse order: the system before the driver, the driver before the
    // server, and the folder last, when nothing uses its files any more.
    const framework::TempFolder folder;
    platform::FileKeyStore keys{folder.path / "key"};
    server::GameServer server{{.world = {.seed = 3, .guest = 1001}}};
    // Optional, because it can be created only after the constructor's body has written the
    // settings.
    std::optional<engine::Driver> driver;
    std::optional<platform::RecordingSystem> system;
};

TEST_F(StartTest, LeadsFromTheLoadingScreenToARollInTheBattle) {
    EXPECT_TRUE(driver->Sees("Loading"));
    Until([this] { return driver->Sees("PlayerName"); });
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Loading"));
    EXPECT_EQ(driver->Text("PlayerName"), "Wren");
    const std::string energy = driver->Text("Purse/Energy");
    driver->SavePicture(testing::TempDir() + "start.png");

    driver->Tap("Dice/Roll");
    Until([&] { return driver->Text("Purse/Energy") != energy; });
    Until([this] {
        const std::vector<std::string> tasks = server.Tasks();
        return std::ranges::find(tasks, "logged/battle/move") != tasks.end();
    });
}

TEST_F(StartTest, TwoRestartsAtOnceLogInOnce) {
    Until([this] { return driver->Sees("PlayerName"); });
    driver->Wait(0.5f);
    // The login of the first start must not be counted below.
    server.ForgetRequests();
    for (int i = 0; i < 2; ++i) {
        game::model::RaiseEvent<game::model::GameStateEventData>(game::model::GameState::Startup);
        driver->Step();
    }
    EXPECT_TRUE(driver->Sees("Loading"));
    Until([this] { return driver->Sees("PlayerName"); });
    driver->Wait(0.5f);
    const std::vector<std::string> tasks = server.Tasks();
    EXPECT_EQ(std::ranges::count(tasks, "logged/player/init"), 1) << testing::PrintToString(tasks);
}

}  // namespace
}  // namespace client
