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
///
/// A wait in vain ends the test and names the line that waits. Helpers that only wait pass on their caller's.
class GameOnDevice : public testing::Test {
protected:
    using Where = engine::Driver::Where;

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
    void Until(const std::function<bool()>& condition, float stepSeconds = engine::Driver::FRAME_SECONDS,
               Where where = Where::current(), std::string_view awaited = "this");
    void Until(const std::function<bool()>& condition, Where where, std::string_view awaited = "this") {
        Until(condition, engine::Driver::FRAME_SECONDS, where, awaited);
    }
    void UntilAnswered(Where where = Where::current());
    void UntilSeen(std::string_view target, Where where = Where::current());
    /// Until the player sees it and can use it.
    void WaitFor(std::string_view target, Where where = Where::current());
    void WaitFor(PanelType panel, Where where = Where::current());
    /// Waits until the game has been quiet for almost a second, so that panels have slid in and whatever a
    /// response has caused is over, too.
    void Settle(Where where = Where::current());
    /// Whether the game waits for a response or an update, loads a panel, or starts or reloads.
    bool IsBusy();
    /// Lets time pass in the game, slowly enough for the server to respond as quickly as it usually does.
    void Live(float seconds);

    /// Causes one of the events in server/Happenings.h for Wren.
    void Happen(std::string_view what, std::int64_t number = 0);
    /// Merges a JSON update into Wren's data on the server, which sends it to the game.
    void ChangePlayer(std::string_view update);
    /// Returns the value at this path of Wren's data on the server, or null.
    server::Json Own(server::Path path);
    /// How many requests of this name the server has received. Those over HTTP are called "POST /path".
    std::size_t Sent(std::string_view task) const;

    /// The phone is put away, and taken out again at once.
    void Nap();
    /// Until the game is back after a nap, such as a sign-in's own window brings.
    void UntilAwake(Where where = Where::current());

    /// While an important request is under way. What then lies over the screen can't be seen.
    bool IsTouchBlocked() { return !driver->FindAll("MessageBlocker/Area").empty(); }

    /// As the player comes to it, after the loading screen.
    void EnterHome(Where where = Where::current());
    /// Ends the test, as a wait in vain does.
    [[noreturn]] void GiveUp(const Where& where, const std::string& why);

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
    /// Until what slides in has come to rest, and nothing covers it any more.
    void ComeToRest(const Where& where);
    /// The server lives in real time, and by its own time the game gives up on late answers. Who goes on in
    /// tiny steps waits already.
    void KeepPace(float seconds);

    float _waited = 0;
    float _untold = 0;
};

}  // namespace client
