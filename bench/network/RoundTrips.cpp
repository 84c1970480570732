/*
 * Compares the game's whole network client with a bare Beast WebSocket against a local server in
 * the same process, then lets the client idle for 2,000 minutes of game time. Compare sends equal
 * requests through both clients in turn. WholeClient has no thread of its own to wait on: Ask and
 * Idle call Frame until the answers are in. Idle reports requests, troubles and memory, so that
 * growth over time becomes visible. Run owns the server, both clients and the folder, and ends
 * them in that folder's favor: it goes last.
 */
#include <malloc.h>
#include <unistd.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

#include "bench/Timing.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "framework/core/ApplicationController.h"
#include "framework/core/CoroutineRunner.h"
#include "framework/core/DevTools.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "game/actions/Game.h"
#include "game/model/GameSettings.h"
#include "game/network/Requests.h"
#include "platform/keystore/FileKeyStore.h"
#include "platform/websocket/MessageBuffer.h"
#include "server/GameServer.h"

namespace game {
namespace {

using boost::asio::ip::tcp;
namespace websocket = boost::beast::websocket;

constexpr std::int64_t WREN = 1001;
constexpr std::int64_t BATTLE = 9001;

/// The library's WebSocket on its own, for comparison with the game's client.
class BareClient {
public:
    explicit BareClient(std::uint16_t port) {
        _socket.next_layer().connect({boost::asio::ip::address_v4::loopback(), port});
        // Sends small messages at once instead of holding them back to fill a packet, which would
        // distort the times of short requests.
        _socket.next_layer().set_option(tcp::no_delay(true));
        websocket::permessage_deflate deflate;
        deflate.client_enable = true;
        deflate.compLevel = 6;
        deflate.msg_size_threshold = 256;
        // Compression is agreed on during the handshake, so the options must be set before it.
        // Messages below 256 bytes are sent uncompressed.
        _socket.set_option(deflate);
        _socket.handshake("localhost", "/");
        _socket.binary(true);
    }

    /// Sends a request and returns the size of the response in bytes.
    std::size_t Ask(const std::string& request) {
        // Reading appends to the buffer, so the previous answer has to go first.
        _answer.clear();
        _socket.write(boost::asio::buffer(request));
        return _socket.read(_answer);
    }

private:
    boost::asio::io_context _context;
    // Uses the context, so it must be declared after it.
    websocket::stream<tcp::socket> _socket{_context};
    platform::MessageBuffer _answer;
};

/// The game without its user interface. Its clock stands still unless `Frame` advances it.
class WholeClient : public framework::IEventListener<model::GameStateEventData>,
                    public framework::WeakTarget {
public:
    // The members are built in the order of their declaration: the clock before the engine that
    // points to it, and the services before the storage that uses them. The settings are still
    // blank when the game gets them and are filled in before Initialize.
    WholeClient(server::GameServer& server, const std::filesystem::path& folder)
        : _engine({.dataFolder = folder, .time = &_time}),
          _services(framework::ServiceLocator::Create(std::make_unique<framework::ApplicationController>(),
                                                      false, std::make_unique<framework::DevTools>(),
                                                      "1.2.3.4")),
          _storage(*_services, "QX", "storage.dat"),
          _keys(folder / "key"),
          _game(_settings) {
        // Players' builds don't log verbosely, either.
        _services->Logger().SetVerboseMode(false);
        // Both addresses lead to the local server, whichever of them the game chooses.
        _settings.urlProd = _settings.urlDev = {server.WebSocketUrl(), server.HttpUrl()};
        _services->AddService<framework::ICoroutineRunner>(
            &_engine.GetScene().Create("runner").Add<framework::CoroutineRunner>());
        _services->EventsHub().Subscribe<model::GameStateEventData>(this);
        _game.Initialize(*_services, _storage, _keys);
        // The token has to be stored before the game starts, so that it logs in as this player.
        server.With(
            [&](server::World& world) { _game.LocalData().token.Set(world.FindPlayer(WREN)->token); });
        bool isReady = false;
        // Starting goes on over many frames. The loop ends when the callback has come and no
        // request is left, so that leftovers of the login don't slip into the first measurement.
        _game.Gameplay().gameActions.Start(nullptr, [&] { isReady = true; });
        while (!isReady || IsWaiting()) Frame();
        // Events during the login aren't counted as troubles.
        _troubles = 0;
    }

    // Moves the clock first, so that the engine and the services both see the new time. With no
    // argument the frame does its work while the clock stands still.
    void Frame(double seconds = 0) {
        _time.Advance(seconds);
        _engine.Step();
        _services->Tick();
    }
    // Sends a request and runs frames until its callback arrives. The callback refers to a local
    // variable, which works because the function doesn't return before the answer. A failed
    // request ends the program, as its time would mean nothing.
    void Ask(NetworkMessage request) {
        bool isAnswered = false;
        _game.NetworkClient().SendMessage(std::move(request), [&](bool success) {
            if (!success) std::abort();
            isAnswered = true;
        });
        while (!isAnswered) Frame();
    }
    bool IsWaiting() { return _game.NetworkClient().WaitingForRequestsCount() > 0; }
    /// The number of events about restarts, reloads and errors since the login.
    int Troubles() const { return _troubles; }

    void OnEvent(const model::GameStateEventData&) override { ++_troubles; }

private:
    engine::ManualTime _time;
    engine::Engine _engine;
    std::unique_ptr<framework::ServiceLocator> _services;
    model::GameSettings _settings;
    framework::JsonFileLocalDataStorage _storage;
    platform::FileKeyStore _keys;
    Game _game;
    int _troubles = 0;
};

/// Measures the two clients in turn, so that a busy machine affects both alike.
template <class MakeRequest>
void Compare(const char* name, WholeClient& whole, BareClient& bare, MakeRequest makeRequest) {
    constexpr int ROUNDS = 3001;
    std::vector<double> wholeTimes, bareTimes;
    std::size_t answer = 0;
    for (int i = 0; i < ROUNDS; ++i) {
        // The request is made twice, since sending consumes it. Making it and turning it into text
        // stay outside the timed calls.
        const std::string text = makeRequest().ToText();
        // Keeps the size of the last answer, which is the one printed.
        bareTimes.push_back(Milliseconds([&] { answer = bare.Ask(text); }));
        NetworkMessage request = makeRequest();
        wholeTimes.push_back(Milliseconds([&] { whole.Ask(std::move(request)); }));
    }
    const double wholeTime = MedianOfQuickest(wholeTimes), bareTime = MedianOfQuickest(bareTimes);
    std::printf("%-24s %6zu bytes: %.4f ms, bare WebSocket %.4f ms, ratio %.2f\n", name, answer, wholeTime,
                bareTime, wholeTime / bareTime);
}

/// Lets time pass in steps of a second, but not while a response is pending.
void Idle(server::GameServer& server, WholeClient& client) {
    constexpr int MINUTES = 2000;
    std::size_t requests = 0;
    const auto report = [&](int minute) {
        std::printf(
            "after %4d idle minutes: %zu requests, %d restarts, reloads or errors, %.1f KB of memory\n",
            minute, requests, client.Troubles(), static_cast<double>(mallinfo2().uordblks) / 1024);
    };
    for (int minute = 0; minute < MINUTES; ++minute) {
        // Reports at minutes 0, 400, 800, 1200 and 1600; the call after the loop adds minute 2000.
        if (minute % 400 == 0) report(minute);
        for (int second = 0; second < 60; ++second) {
            client.Frame(1);
            while (client.IsWaiting()) client.Frame();
        }
        // Counts the minute's requests and then has the server forget them, so that none is
        // counted twice and the list doesn't add to the memory, which is that of the whole
        // process.
        requests += server.Tasks().size();
        server.ForgetRequests();
        // The server's clock follows once the client has lived through its 60 seconds, so the two
        // agree again at the end of each minute.
        server.With([](server::World& world) { world.Advance(60); });
    }
    report(MINUTES);
}

void Run() {
    // The process ID gives runs at the same time separate folders.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("bench-network-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    engine::log::SetEcho(false);
    {
        // The server is created before the clients and so outlives them. The block ends before the
        // folder is removed, as the client keeps its storage and key there.
        server::GameServer server({.world = {.seed = 7, .now = 1'800'000'000}});
        WholeClient whole(server, folder);
        {
            // The bare client is gone before the idle test, which concerns the game's client
            // alone.
            BareClient bare(server.Port());
            Compare("no operation", whole, bare, [] { return Requests::NoopMessage(); });
            Compare("changes to the player", whole, bare, [] { return Requests::PlayerVoidMessage(); });
            Compare("a whole battle", whole, bare,
                    [] { return Requests::BattleGetBattleMessage(BATTLE, false); });
        }
        // Drops the requests of the comparison, or the first idle minute would count them.
        server.ForgetRequests();
        Idle(server, whole);
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace game

int main() {
    game::Run();
}
