/*
 * Runs the client against a local server and checks what it sends, reports and recovers from.
 * Replies reach the client through the warehouse; results of requests, status events and restarts
 * are noted as text in one list, so that tests can compare their order. Network traffic takes real
 * time, while overdue replies, keep-alives and the wait before a reconnect follow the game's
 * clock, which moves only when a test steps it by some seconds. A test first prepares the server
 * and settings, then starts the client, and logs in if it needs a player.
 */
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>

#include "framework/core/CoroutineRunner.h"
#include "framework/core/DeviceInfo.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/GameSettings.h"
#include "game/model/Player.h"
#include "game/network/AnalyticsParameters.h"
#include "game/network/GameNetworkClient.h"
#include "game/network/NetworkSettings.h"
#include "game/network/NetworkStatusEvent.h"
#include "game/network/Requests.h"
#include "platform/keystore/FileKeyStore.h"
#include "server/GameServer.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/framework/websockets/ScriptedServer.h"

namespace game {
namespace {

using framework::Lines;
using std::chrono::milliseconds;

/// The client as the game uses it, connected to the stand-in server. The game's clock stands still unless a
/// test advances it.
class GameNetworkClientTest : public framework::ServicesFixture,
                              public framework::IEventListener<model::MessageEventData>,
                              public framework::IEventListener<model::ErrorEventData>,
                              public framework::IEventListener<NetworkStatusEvent> {
protected:
    static constexpr const char* NO_CONNECTION = "NetworkStatusEvent Status:Error";

    GameNetworkClientTest() {
        settings.urlProd.webService = settings.urlDev.webService = server.WebSocketUrl();
        locator->AddService<framework::ICoroutineRunner>(
            &engine.GetScene().Create("runner").Add<framework::CoroutineRunner>());
        locator->AddService<LocalDataManager>(&localData);
        locator->EventsHub().Subscribe<model::MessageEventData>(this);
        locator->EventsHub().Subscribe<model::ErrorEventData>(this);
        locator->EventsHub().Subscribe<NetworkStatusEvent>(this);
        // The lambda looks at `client` only when a response arrives, so the warehouse can be set
        // up before `Start` has created the client.
        warehouse.Initialize(
            nullptr, locator->Logger(),
            [this](const model::NetworkResponseArrived& response) { client->OnNetworkResponse(response); });
    }
    ~GameNetworkClientTest() override {
        // `events` is declared after `client` and would be destroyed before it. Destroying the
        // client here keeps everything that its callbacks write to alive until it is gone.
        client.reset();
        locator->Finish(std::chrono::minutes(1));
    }

    void Start() {
        client.emplace(settings, [this] { Restart("overdue"); });
        client->Initialize(locator->Logger(), warehouse, localData, analytics, [this] { Restart("lost"); });
        Step();
    }
    /// Like the game, calls the client from inside the client's own callbacks.
    void Restart(const std::string& reason) {
        events.push_back(reason);
        client->RecreateClient(reason);
    }

    void OnEvent(const model::MessageEventData& event) override {
        events.push_back((event.block ? "+" : "-") + event.reason);
    }
    void OnEvent(const model::ErrorEventData& event) override { events.push_back(event.message); }
    void OnEvent(const NetworkStatusEvent& event) override {
        // A new connection only sets the flag, so tests that compare the whole list of events
        // needn't expect it.
        isConnected = event.status == NetworkStatusEvent::StatusType::Connected;
        if (!isConnected) events.push_back(event.ToString());
    }

    // The clock moves first, so that the services and the scene's objects already see the new time
    // in this step. With 0 seconds they run, but no game time passes.
    void Step(double seconds = 0) {
        if (seconds > 0) time.Advance(seconds);
        locator->Tick();
        engine.Step();
    }
    // Steps without moving the game's clock until the condition holds, for at most about 20
    // seconds of real time. A condition that already holds costs no step. One that needs game time
    // can call `Step` with some seconds itself.
    template <class Condition>
    testing::AssertionResult Until(Condition condition) {
        for (const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20); !condition();) {
            if (std::chrono::steady_clock::now() > end) return testing::AssertionFailure() << "timed out";
            Step();
            std::this_thread::sleep_for(milliseconds(1));
        }
        return testing::AssertionSuccess();
    }
    bool HasHappened(std::string_view event) const {
        return std::ranges::find(events, event) != events.end();
    }
    // Finds earlier events too, so a test that waits for a repeated one has to clear `events`
    // first.
    testing::AssertionResult WaitFor(std::string_view event) {
        return Until([&] { return HasHappened(event); });
    }
    /// Waits long enough for something to happen that shouldn't.
    void Linger() {
        // Takes at least 50 milliseconds of real time, in which the game's clock stands still.
        for (int i = 0; i < 50; ++i) {
            Step();
            std::this_thread::sleep_for(milliseconds(1));
        }
    }

    GameNetworkClient::ResponseCallback NoteResultAs(std::string name) {
        return [this, name = std::move(name)](bool success) {
            events.push_back(name + (success ? " ok" : " failed"));
        };
    }
    // Needs a started client. The reply to the first request brings the token that the login
    // sends, so the second request has to wait until the token is stored.
    void LogIn() {
        client->SendMessage(Requests::CreatePlayerMessage());
        ASSERT_TRUE(Until([this] { return localData.token.Get().has_value(); }));
        client->SendMessage(Requests::PlayerInitMessage(false), NoteResultAs("login"));
        ASSERT_TRUE(WaitFor("login ok"));
        ASSERT_TRUE(client->IsPlayerLoggedIn());
    }

    server::GameServer server;
    // The members below need the services while they are constructed, so this one has to stay
    // above them.
    framework::ServiceLocator& services = Create();
    framework::JsonFileLocalDataStorage storage{services, "QX", "storage.dat"};
    platform::FileKeyStore keys{folder.path / "key"};
    LocalDataManager localData{services.Logger(), storage, keys, &services.EventsHub()};
    model::GameSettings settings;
    model::GameDataWarehouse warehouse;
    AnalyticsParameters analytics;
    std::optional<GameNetworkClient> client;
    Lines events;
    /// Whether the latest `NetworkStatusEvent` has reported a connection.
    bool isConnected = false;
};

TEST_F(GameNetworkClientTest, SendsOneRequestAfterAnother) {
    // The error makes the first request fail, which must not stop those queued behind it. The
    // delay leaves time to queue them.
    server.OverrideResponse("unlogged/nop", {.delay = milliseconds(30), .error = "no"});
    Start();
    events.clear();
    client->SendMessage(Requests::NoopMessage(), [this](bool success) {
        events.push_back(success ? "first ok" : "first failed");
        client->SendMessage(Requests::CheckForMaintenanceMessage(), NoteResultAs("nested"));
        // Three more requests are waiting by now, yet the server has seen only the first.
        EXPECT_EQ(server.Tasks(), Lines{"unlogged/nop"});
    });
    client->SendMessage(Requests::CreatePlayerMessage(), NoteResultAs("second"));
    client->SendMessage(Requests::NoopMessage(), NoteResultAs("third"));
    ASSERT_TRUE(WaitFor("nested ok"));
    // A blocking request blocks the game while it is still queued and until its own reply has been
    // handled, so the first minus comes after `second ok`.
    EXPECT_EQ(events,
              (Lines{"+unlogged/createplayer", "+unlogged/createplayer", "first failed",
                     "+unlogged/createplayer", "+unlogged/createplayer", "second ok",
                     "-no more blocking messages", "third ok", "-no more blocking messages", "nested ok"}));
    EXPECT_EQ(server.Tasks(),
              (Lines{"unlogged/nop", "unlogged/createplayer", "unlogged/nop", "unlogged/checkmaintenance"}));
}

TEST_F(GameNetworkClientTest, RestartsWhenAReplyIsOverdue) {
    server.OverrideResponse("unlogged/nop", {.isSilent = true, .times = 2});
    Start();
    for (const bool afterPause : {false, true}) {
        events.clear();
        client->SendMessage(Requests::NoopMessage(), NoteResultAs("dropped"));
        ASSERT_TRUE(Until([this] { return client->WaitingForRequestsCount() == 1; }));
        // A reply may take 10.5 seconds, but not 11.
        Step(10.5);
        EXPECT_FALSE(HasHappened("overdue"));
        // After the app resumes, four steps pass without a report although the 11 seconds are
        // over. The first is the `Step(0.5)` below, the next three are in the loop, and the loop's
        // last step is the fifth, which reports.
        if (afterPause) locator->ApplicationController().NotifyApplicationPaused(false);
        Step(0.5);
        for (int skipped = 1; afterPause && skipped <= 4; ++skipped) {
            EXPECT_FALSE(HasHappened("overdue")) << skipped;
            Step();
        }
        EXPECT_TRUE(HasHappened("overdue"));
        Step();
        EXPECT_TRUE(HasHappened("network communication problem"));
        EXPECT_TRUE(HasHappened(NO_CONNECTION));
        client->SendMessage(Requests::CheckForMaintenanceMessage(), NoteResultAs("next"));
        EXPECT_TRUE(WaitFor("next ok"));
        EXPECT_FALSE(HasHappened("dropped ok"));
    }
}

TEST_F(GameNetworkClientTest, SendsKeepAlivesOnlyWhenAPlayerIsLoggedIn) {
    Start();
    client->SendMessage(Requests::NoopMessage(), NoteResultAs("first"));
    ASSERT_TRUE(WaitFor("first ok"));
    Step(60);
    Linger();
    EXPECT_EQ(server.Tasks(), Lines{"unlogged/nop"});

    LogIn();
    for (int round = 0; round < 2; ++round) {
        // Starts from an empty list, so that the second round proves that keep-alives repeat.
        server.ForgetRequests();
        // The keep-alive is due between 19.5 and 20.1 seconds after the previous request.
        Step(19.5);
        Linger();
        EXPECT_EQ(server.Tasks(), Lines{});
        Step(0.6);
        EXPECT_TRUE(Until([this] { return server.Tasks() == Lines{"logged/player/void"}; }));
        EXPECT_TRUE(Until([this] { return client->WaitingForRequestsCount() == 0; }));
    }
    const std::string log = ReadLog();
    // The token was sent with the login and the keep-alives, but must not show up in the log.
    EXPECT_EQ(log.find(localData.token.Get().value()), log.npos);
}

TEST_F(GameNetworkClientTest, RecoversFromALostConnection) {
    Start();
    LogIn();
    for (const bool isPolite : {false, true}) {
        events.clear();
        server.HangUp(isPolite);
        ASSERT_TRUE(WaitFor("lost"));
        client->SendMessage(Requests::NoopMessage(), NoteResultAs("next"));
        // A connection requested right after the last one waits for the game's clock, which
        // `WaitFor` doesn't move.
        Step(1);
        EXPECT_TRUE(WaitFor("next ok"));
        EXPECT_TRUE(HasHappened("-error"));
        EXPECT_TRUE(HasHappened(NO_CONNECTION));
    }
}

TEST_F(GameNetworkClientTest, ReportsASlowConnectionUnlessItWasGivenUp) {
    using boost::asio::ip::tcp;
    // Clients can connect, but never get a response.
    boost::asio::io_context context;
    // The system completes connections to a listening port, but nothing here accepts them or
    // answers the upgrade to a web socket. Port 0 lets the system choose a free port.
    const tcp::acceptor silence(context, {boost::asio::ip::address_v4::loopback(), 0});
    const std::string real = server.WebSocketUrl();
    const std::string silent = "ws://127.0.0.1:" + std::to_string(silence.local_endpoint().port());
    const auto connectTo = [this](const std::string& address) {
        settings.urlProd.webService = settings.urlDev.webService = address;
        client->RecreateClient("test");
    };
    Start();
    const struct {
        const char* end;
        std::function<void()> act;
    } CASES[] = {{"none", [] {}},
                 {"communication stops", [&] { client->StopCommunication(); }},
                 {"another connection opens",
                  [&] {
                      connectTo(real);
                      client->SendMessage(Requests::NoopMessage(), NoteResultAs("next"));
                      EXPECT_TRUE(WaitFor("next ok"));
                  }},
                 {"maintenance", [&] {
                      // This has to remain the last case, because the server goes on refusing
                      // connections.
                      server.RefuseUpgrades(502);
                      connectTo(real);
                      EXPECT_TRUE(WaitFor("NetworkStatusEvent Status:ServerDown"));
                  }}};
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.end);
        // Keeps clear of the wait between two connections, so that the silent one is tried at
        // once.
        Step(2);
        connectTo(silent);
        events.clear();
        // The report is due later than this but within the 11 seconds that follow, so each action
        // still comes in time to prevent it.
        Step(7.5);
        c.act();
        Step(1);
        Step(10);
        EXPECT_EQ(HasHappened(NO_CONNECTION), c.end == std::string("none"));
        EXPECT_FALSE(HasHappened("lost")) << "connecting may still succeed";
    }
}

TEST_F(GameNetworkClientTest, ReportsASilentServerUntilItRespondsAgain) {
    using framework::ScriptedServer;
    // Read by the server's thread. It is declared before `silent` so that it outlives the handler.
    std::atomic<bool> isBack = false;
    const ScriptedServer silent({ScriptedServer::Accepting([&](ScriptedServer::WebSocket& webSocket) {
        while (!isBack) std::this_thread::sleep_for(milliseconds(1));
        // Reading also answers the pings.
        while (true) ScriptedServer::Read(webSocket);
    })});
    settings.urlProd.webService = settings.urlDev.webService = silent.Url();
    // The unanswered pings have to be reported long before the 60 seconds after which the
    // connection would be closed, so `lost` isn't expected.
    settings.webSocketsConfig = {.startPingThread = true, .closeAfterNoMessageSec = 60};
    Start();
    EXPECT_TRUE(Until([this] { return isConnected; }));
    EXPECT_TRUE(Until([this] { return !isConnected; }));
    client->SendMessage(Requests::NoopMessage());
    Linger();
    EXPECT_FALSE(isConnected) << "sending a request does not prove that the server is back";
    isBack = true;
    EXPECT_TRUE(Until([this] { return isConnected; }));
    EXPECT_FALSE(HasHappened("lost"));
    // `silent` is destroyed before the fixture's client, and its handler reads in a loop without
    // an exit of its own, so communication has to end first.
    client->StopCommunication();
}

TEST_F(GameNetworkClientTest, ReceivedResponseIsHandledWhenCommunicationStops) {
    server.OverrideResponse("unlogged/nop", {.isSilent = true});
    Start();
    client->SendMessage(Requests::NoopMessage(), [this](bool) {
        events.emplace_back("answered");
        client->SendMessage(Requests::CheckForMaintenanceMessage(), NoteResultAs("next"));
    });
    ASSERT_TRUE(Until([this] { return server.Requests().size() == 1; }));
    const server::Json reply =
        server::Json::Object({{"req_id", server::At(server.Requests().front(), {"req_id"})}});
    // Hands over the reply that the silent server withholds, with the id of the waiting request.
    // No step follows, so the callback has to run by the time `StopCommunication` returns.
    warehouse.OnNetworkDataReceived({.dataUpdates = {framework::ReadTree<model::Root>(reply.Write())}});
    client->StopCommunication();
    EXPECT_TRUE(HasHappened("answered"));
    Linger();
    EXPECT_EQ(server.Tasks(), Lines{"unlogged/nop"}) << "no more requests are sent";
}

TEST_F(GameNetworkClientTest, CanBeRestartedInsideItsCallbacks) {
    Start();
    // The reply restarts the client, and the new connection restarts it again as soon as it opens.
    client->SendMessage(Requests::NoopMessage(),
                        [this](bool) { client->RecreateClient("reply", [this] { Restart("opened"); }); });
    client->SendMessage(Requests::NoopMessage(), NoteResultAs("dropped"));
    // The comma expression moves the game's clock by 0.1 seconds at each check, because a
    // reconnect soon after the last one waits for it.
    EXPECT_TRUE(Until([this] { return Step(0.1), HasHappened("opened"); }));

    server.RefuseUpgrades(502);
    client->RecreateClient("server down", {}, [this] {
        // The server has to accept connections again before the restart, or the next one would be
        // refused too.
        server.RefuseUpgrades(0);
        Restart("down");
    });
    EXPECT_TRUE(Until([this] { return Step(0.1), HasHappened("down"); }));
    client->SendMessage(Requests::NoopMessage(), [this](bool) {
        client->StopCommunication();
        events.emplace_back("stopped");
    });
    EXPECT_TRUE(Until([this] { return Step(0.1), HasHappened("stopped"); }));
    EXPECT_FALSE(HasHappened("dropped ok"));
}

TEST_F(GameNetworkClientTest, NextRequestIsSentAfterAPendingOneWasDropped) {
    // The reply is held back until `RespondNormally`, so the first request is in flight and the
    // second still queued when both are dropped.
    server.OverrideResponse("unlogged/nop", {.isHeld = true});
    Start();
    client->SendMessage(Requests::NoopMessage(), NoteResultAs("dropped"));
    client->SendMessage(Requests::NoopMessage(), NoteResultAs("dropped too"));
    ASSERT_TRUE(Until([this] { return server.Tasks() == Lines{"unlogged/nop"}; }));
    client->DropRequests("test");
    EXPECT_EQ(client->WaitingForRequestsCount(), 0);

    server.OverrideResponse("unlogged/checkmaintenance", {.isHeld = true});
    client->SendMessage(Requests::CheckForMaintenanceMessage(), NoteResultAs("next"));
    EXPECT_TRUE(Until([this] { return server.Tasks().size() == 2; }));
    const std::string late = server::At(server.Requests().front(), {"req_id"}).Write();
    server.SendRaw(R"({"req_id": )" + late + "}");
    Linger();
    EXPECT_FALSE(HasHappened("next ok")) << "the late response belongs to the dropped request";
    EXPECT_EQ(client->WaitingForRequestsCount(), 1);
    server.RespondNormally();
    EXPECT_TRUE(WaitFor("next ok"));
    Linger();
    EXPECT_EQ(server.Tasks(), (Lines{"unlogged/nop", "unlogged/checkmaintenance"}));
    EXPECT_FALSE(HasHappened("dropped ok"));
}

TEST_F(GameNetworkClientTest, CallbackThatDropsRequestsCanSendTheNextOne) {
    Start();
    client->SendMessage(Requests::NoopMessage(), [this](bool) {
        // Drops the request queued below while the reply is still being handled. The new request
        // has to be sent all the same.
        client->DropRequests("test");
        client->SendMessage(Requests::CheckForMaintenanceMessage(), NoteResultAs("next"));
    });
    client->SendMessage(Requests::NoopMessage(), NoteResultAs("dropped"));
    ASSERT_TRUE(WaitFor("next ok"));
    Linger();
    EXPECT_EQ(server.Tasks(), (Lines{"unlogged/nop", "unlogged/checkmaintenance"}));
}

TEST_F(GameNetworkClientTest, ConnectionIsKeptAliveAfterTheSentRequestWasDropped) {
    Start();
    LogIn();
    server.OverrideResponse("unlogged/nop", {.isSilent = true});
    client->SendMessage(Requests::NoopMessage());
    ASSERT_TRUE(Until([this] { return server.Tasks().back() == "unlogged/nop"; }));
    client->DropRequests("test");
    // This is past the keep-alive time and also past the 11 seconds for an overdue reply: the
    // dropped request must neither hold back the keep-alive nor restart the client.
    Step(20.1);
    EXPECT_TRUE(Until([this] { return server.Tasks().back() == "logged/player/void"; }));
    EXPECT_FALSE(HasHappened("overdue"));
}

TEST_F(GameNetworkClientTest, BadGatewayCountsAsMaintenance) {
    server.RefuseUpgrades(502);
    Start();
    ASSERT_TRUE(WaitFor("NetworkStatusEvent Status:ServerDown"));
    const auto& maintenance = warehouse.Data().maintenanceOn;
    ASSERT_TRUE(maintenance);
    EXPECT_EQ(maintenance->Value(), 900);
    EXPECT_TRUE(maintenance->isServerDown);
    EXPECT_FALSE(HasHappened("lost"));

    // Unlike 502, status 503 is treated as a lost connection.
    server.RefuseUpgrades(503);
    events.clear();
    client->RecreateClient("other status");
    Step(1);
    EXPECT_TRUE(WaitFor("lost"));
}

TEST_F(GameNetworkClientTest, ConnectsAtMostOnceASecond) {
    Start();
    TakeLines();
    // Returns the reasons of the connections logged since the last call, because `TakeLines` also
    // empties the list. The 8 is the length of `reason: `.
    const auto created = [this] {
        Lines reasons;
        for (const std::string& line : TakeLines())
            if (const auto at = line.find("recreating connection"); at != line.npos)
                reasons.push_back(line.substr(line.find("reason: ", at) + 8));
        return reasons;
    };
    Step(0.3);
    client->RecreateClient("second");
    Step(0.3);
    client->RecreateClient("third");
    // Now 1.2 seconds have passed since `Start`, but only 0.6 since the latest request, and
    // nothing has been created yet. At 1.7 seconds there is one connection for both requests, with
    // the later reason.
    Step(0.6);
    EXPECT_EQ(created(), Lines{});
    Step(0.5);
    EXPECT_EQ(created(), Lines{"third"});
    Step(5);
    EXPECT_EQ(created(), Lines{});

    locator->ApplicationController().NotifyApplicationPaused(true);
    client->StopCommunication();
    client->SendMessage(Requests::NoopMessage(), NoteResultAs("dropped"));
    client->RecreateClient("resumed");
    // Enough time has passed since the last connection, so this one is created at once, without a
    // step.
    EXPECT_EQ(created(), Lines{"resumed"});

    client->RecreateClient("too late");
    // Stopping also cancels the connection that was still waiting.
    client->StopCommunication();
    Step(5);
    EXPECT_EQ(created(), Lines{});
}

TEST_F(GameNetworkClientTest, InvalidAddressIsLoggedOnceWithoutReconnecting) {
    settings.urlProd.webService = settings.urlDev.webService = "http://nowhere";
    Start();
    client->SendMessage(Requests::NoopMessage(), NoteResultAs("dropped"));
    Step(60);
    Linger();
    const Lines lines = TakeLines();
    EXPECT_EQ(
        std::ranges::count_if(
            lines, [](const std::string& line) { return line.find("invalid server address") != line.npos; }),
        1);
    EXPECT_FALSE(HasHappened("lost"));
}

TEST_F(GameNetworkClientTest, ProductionBuildsIgnoreTheChosenServer) {
    // Makes the two addresses differ, as `urlProd` still has the server's. No client is started;
    // only the choice is tested.
    settings.urlDev.webService = "ws://dev/";
    localData.serverType.Set(model::ServerType::Dev);
    const NetworkSettings network([] { return framework::Text(); }, settings);
    EXPECT_EQ(network.GetWebSocketsUrl(),
              framework::DeviceInfo::IsProdBuild ? server.WebSocketUrl() : "ws://dev/");
}

}  // namespace
}  // namespace game
