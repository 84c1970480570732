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

/// Base class for tests of the whole game: runs it as on a player's device, with its own server.
///
/// A wait that takes too long ends the test and reports the line that waited. Helpers that only wait report
/// their caller's line.
class GameOnDevice : public testing::Test {
protected:
    using Where = engine::Driver::Where;

    static constexpr std::int64_t WREN = 1001;

    /// `guest` is the player who has already played on this device; with 0, nobody has.
    explicit GameOnDevice(std::int64_t guest = WREN) : GameOnDevice(guest, {}) {}
    GameOnDevice(std::int64_t guest, const std::filesystem::path& downloads);
    /// `seed` chooses how the server replies; see `tests::ChooseResponseStyle`.
    explicit GameOnDevice(server::World::Settings world, std::uint32_t seed = 0);

    ~GameOnDevice() override;

    /// Writes a content file for the game. It takes precedence over the game's own file at the same path.
    void Write(const std::filesystem::path& path, std::string_view text) const;

    /// Starts the game, or restarts it. The files that an earlier start has stored on the device are kept.
    void Start();
    void Stop();
    void LogInGuest();
    /// Sets the running game's stored settings as if this player had played on the device: with the player's
    /// token, the privacy policy accepted, and the season and bosses already announced.
    static void LogIn(const server::World& world, const server::Player& player);

    /// Runs frames until `condition` is true, with a short pause after each, because the server runs in real
    /// time. `stepSeconds` is the length of a frame in game time. Gives up after a minute.
    void Until(const std::function<bool()>& condition, float stepSeconds = engine::Driver::FRAME_SECONDS,
               Where where = Where::current(), std::string_view awaited = "this");
    void Until(const std::function<bool()>& condition, Where where, std::string_view awaited = "this") {
        Until(condition, engine::Driver::FRAME_SECONDS, where, awaited);
    }
    void UntilAnswered(Where where = Where::current());
    void UntilSeen(std::string_view target, Where where = Where::current());
    /// Waits until the target or panel is shown and the player can use it: it has slid in, and no reload
    /// covers it.
    void WaitFor(std::string_view target, Where where = Where::current());
    void WaitFor(PanelType panel, Where where = Where::current());
    /// Waits until the game has been quiet for almost a second, so that panels have slid in. Tooltips and
    /// toasts may still be visible.
    void Settle(Where where = Where::current());
    /// Whether the game is starting, reloading, loading a panel, or waiting for a response. If the server
    /// sends a response in two parts, the game is busy until both have arrived.
    bool IsBusy();
    /// Lets `seconds` of game time pass, with a short sleep after each frame, so that the server has time to
    /// respond.
    void WaitSlowly(float seconds);

    /// Causes one of the `server::Happening`s for Wren, such as "newday".
    void Happen(std::string_view what, std::int64_t number = 0);
    /// Merges a JSON update into Wren's data on the server, which sends it to the game.
    void ChangePlayer(std::string_view update);
    /// Sends the game its current data under this key again, such as "static_shops", as a server may do at
    /// any time.
    static void SendAgain(std::string_view key);
    /// Returns the value at this path of Wren's data on the server, or null.
    server::Json ValueOnServer(server::Path path);
    /// Counts the requests with this name that the server has received. HTTP requests have names such as
    /// "POST /path".
    std::size_t Sent(std::string_view task) const;

    /// Pauses the game for one frame, as when the player leaves it for a moment.
    void LeaveGameBriefly();
    /// Waits until a reload has ended, for example after a pause or a lost connection. Sign-ins pause the
    /// game, too, because they open their own window.
    void UntilReloaded(Where where = Where::current());

    /// Whether a transparent layer blocks touches, as it does during important requests.
    bool IsTouchBlocked() { return !driver->FindAll("MessageBlocker/Area").empty(); }

    /// Waits until the game has started, and opens the home screen.
    void EnterHome(Where where = Where::current());
    /// Fails and ends the test, reporting the line `where`. Also saves a screenshot; see
    /// `Driver::SaveLastPicture`.
    [[noreturn]] void GiveUp(const Where& where, const std::string& why);

    /// The size of the device's screen in pixels. `Start` applies it.
    struct Screen {
        int x = 720;
        int y = 1280;
    };
    Screen screen;
    std::string productName = "Tarnwick";
    /// Set this while the server leaves requests unanswered on purpose, so that the game doesn't slow down to
    /// wait for responses.
    bool isServerSilent = false;
    const framework::TempFolder folder;
    std::optional<platform::FileKeyStore> keys;
    server::GameServer server;
    std::optional<engine::Driver> driver;
    std::optional<platform::CurlHttp> http;
    std::optional<platform::RecordingSystem> system;
    std::optional<OutsideServices> outside;

private:
    /// Waits until panels have slid in and no reload covers the screen.
    void UntilUsable(const Where& where);
    /// Called before each frame. `seconds` is the length of the frame. Gives the server enough real time to
    /// respond, because the game gives up on late responses after some seconds of its own time. Sleeps for a
    /// moment while a panel is loading or a response is late, except before frames of 10 ms or less. Stops
    /// the game while the second part of a response is late.
    void KeepPace(float seconds);

    float _waitingSeconds = 0;
    float _sendingSeconds = 0;
};

}  // namespace client
