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
    GameOnDevice(std::int64_t guest, const std::filesystem::path& downloads);
    /// The server's habit comes from the seed.
    explicit GameOnDevice(server::World::Settings world, std::uint32_t seed = 0);

    ~GameOnDevice() override;

    /// Puts a file in front of the game's own content.
    void Write(const std::filesystem::path& path, std::string_view text) const;

    /// A second start finds what the first one has left on the device.
    void Start();
    void Stop();
    void LogInGuest();
    /// As who has answered the first start's questions and knows the season and the bosses.
    static void LogIn(const server::World& world, const server::Player& player);

    /// The server lives in real time.
    void Until(const std::function<bool()>& condition, float stepSeconds = engine::Driver::FRAME_SECONDS);
    void UntilAnswered();

    /// The phone is put away, and taken out again at once.
    void Nap();
    /// Until the game is back after a nap, such as a sign-in's own window brings.
    void UntilAwake();

    /// While an important request is under way. What then lies over the screen can't be seen.
    bool IsTouchBlocked() { return !driver->FindAll("MessageBlocker/Area").empty(); }

    /// As the player comes to it, after the loading screen.
    void EnterHome();

    /// In pixels, for the next start.
    struct Screen {
        int x = 720;
        int y = 1280;
    };
    Screen screen;
    std::string productName = "Tarnwick";
    /// What it leaves unanswered is not worth waiting for.
    bool isServerSilent = false;
    const framework::TempFolder folder;
    std::optional<platform::FileKeyStore> keys;
    server::GameServer server;
    std::optional<engine::Driver> driver;
    std::optional<platform::CurlHttp> http;
    std::optional<platform::RecordingSystem> system;
    std::optional<OutsideServices> outside;

private:
    /// The server lives in real time, and by its own time the game gives up on late answers. Who goes on in
    /// tiny steps waits already.
    void KeepPace(float seconds);

    float _waited = 0;
    float _untold = 0;
};

}  // namespace client
