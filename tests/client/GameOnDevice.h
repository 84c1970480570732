#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "client/app/ClientApp.h"
#include "client/app/OutsideServices.h"
#include "client/app/PanelPictures.h"
#include "client/core/GameServices.h"
#include "engine/data/LoadScene.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "platform/http/CurlHttp.h"
#include "platform/keystore/FileKeyStore.h"
#include "server/GameServer.h"
#include "tests/driver/Driver.h"
#include "tests/framework/core/TempFolder.h"
#include "tests/platform/RecordingSystem.h"

namespace client {

/// The game as it starts on a device, with a server of its own.
class GameOnDevice : public testing::Test {
protected:
    static constexpr std::int64_t WREN = 1001;

    /// The guest has played on the device before; without one nobody has.
    explicit GameOnDevice(std::int64_t guest = WREN) : GameOnDevice(guest, {}) {}
    GameOnDevice(std::int64_t guest, const std::filesystem::path& downloads)
        : GameOnDevice({.seed = 3, .files = downloads, .guest = guest}) {}
    explicit GameOnDevice(server::World::Settings world) : server({.world = std::move(world)}) {
        const std::string addresses =
            R"({"webService": ")" + server.WebSocketUrl() + R"(", "http": ")" + server.HttpUrl() + R"("})";
        Write("settings/game.json",
              R"({"asset": "GameSettings", "urlProd": )" + addresses + R"(, "urlDev": )" + addresses + "}");
    }

    ~GameOnDevice() override { Stop(); }

    /// Puts a file in front of the game's own content.
    void Write(const std::filesystem::path& path, std::string_view text) const {
        std::filesystem::create_directories((folder.path / path).parent_path());
        std::ofstream(folder.path / path, std::ios::binary) << text;
    }

    /// A second start finds what the first one has left on the device.
    void Start() {
        Stop();
        driver.emplace(engine::Driver::Config{.width = screen.x,
                                              .height = screen.y,
                                              .dataFolder = folder.path / "data",
                                              .productName = productName,
                                              .registerTypes = ClientApp::RegisterTypes,
                                              .contentFolders = {folder.path},
                                              .beforeFrame = [this](float seconds) { KeepPace(seconds); }});
        engine::Engine& engine = driver->GetEngine();
        engine.Provide<platform::IKeyStore>(keys);
        http.emplace([&engine](std::function<void()> action) { engine.Post(std::move(action)); });
        engine.Provide<platform::IHttp>(*http);
        system.emplace(engine);
        outside.emplace(engine, folder.path / "services");
        engine::LoadScene("main");
        if (!GameServices::LocalData()->HasToken()) LogInGuest();
    }
    void Stop() {
        // The game may use the outside services up to its end.
        if (driver) driver->GetScene().DestroyAll();
        outside.reset();
        http.reset();
        system.reset();
        driver.reset();
    }
    void LogInGuest() {
        server.With([](server::World& world) {
            if (const server::Player* const guest = world.FindPlayer("")) LogIn(world, *guest);
        });
    }
    /// As who has answered the first start's questions and knows the season and the bosses.
    static void LogIn(const server::World& world, const server::Player& player) {
        game::LocalDataManager& settings = *GameServices::LocalData();
        settings.privacyPolicyAccepted.Set(true);
        settings.token.Set(player.token);
        const auto season = server::Number(server::At(world.Common(), {"season", "no"}));
        settings.seasonInfoShown.Set(static_cast<std::int32_t>(season));
        settings.seenSeasonEventPopups.Modify([&world](auto& seen) {
            for (const server::Json& boss : server::At(world.Common(), {"static_bossevents"}).Items())
                seen.push_back(server::Value(boss, "id"));
        });
    }

    /// The server lives in real time.
    void Until(const std::function<bool()>& condition, float stepSeconds = 0.002f) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!condition()) {
            ASSERT_LT(std::chrono::steady_clock::now(), end);
            driver->Step(1, stepSeconds);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    /// While an important request is under way. What then lies over the screen can't be seen.
    bool IsTouchBlocked() { return !driver->FindAll("MessageBlocker/Area").empty(); }

    /// As the player comes to it, after the loading screen.
    void EnterHome() {
        GoHome([this](float seconds) { driver->Step(1, seconds); });
    }

    /// In pixels, for the next start.
    struct Screen {
        int x = 720;
        int y = 1280;
    };
    Screen screen;
    std::string productName = "Tarnwick";
    const framework::TempFolder folder;
    platform::FileKeyStore keys{folder.path / "key"};
    server::GameServer server;
    std::optional<engine::Driver> driver;
    std::optional<platform::CurlHttp> http;
    std::optional<platform::RecordingSystem> system;
    std::optional<OutsideServices> outside;

private:
    /// The server lives in real time, and by its own time the game gives up on late answers. Who goes on in
    /// tiny steps waits already.
    void KeepPace(float seconds) {
        constexpr float USUAL_WAIT = 3.5f;
        constexpr std::chrono::milliseconds MOMENT(10);
        const auto* const game = GameServices::Gameplay();
        _waited = game && game->RequestsInProgressCount() > 0 ? _waited + seconds : 0;
        if (_waited > USUAL_WAIT && std::chrono::duration<float>(seconds) > MOMENT)
            std::this_thread::sleep_for(MOMENT);
    }

    float _waited = 0;
};

}  // namespace client
