#pragma once

#include <thread>

#include "framework/core/CoroutineRunner.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "game/actions/Game.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/GameSettings.h"
#include "game/model/Player.h"
#include "game/network/GameNetworkClient.h"
#include "game/network/NetworkStatusEvent.h"
#include "platform/keystore/FileKeyStore.h"
#include "server/GameServer.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/server/ResponseStyle.h"

namespace game {

/// The whole game without its user interface, connected to a server of its own.
class GameFixture : public framework::ServicesFixture,
                    public framework::IEventListener<model::GameStateEventData>,
                    public framework::IEventListener<NetworkStatusEvent> {
protected:
    static constexpr std::int64_t WREN = 1001;

    explicit GameFixture(
        server::GameServer::ResponseStyle style = server::GameServer::ResponseStyle::AllInReply)
        : server({.responseStyle = tests::ChooseResponseStyle(static_cast<std::uint32_t>(style))}) {
        Create();
        locator->AddService<framework::ICoroutineRunner>(
            &engine.GetScene().Create("runner").Add<framework::CoroutineRunner>());
        locator->EventsHub().Subscribe<model::GameStateEventData>(this);
        locator->EventsHub().Subscribe<NetworkStatusEvent>(this);
        settings.urlProd = settings.urlDev = {server.WebSocketUrl(), server.HttpUrl()};
        storage.emplace(*locator, "QX", "storage.dat");
        game.emplace(settings);
        game->Initialize(*locator, *storage, keys);
    }

    void Frame() {
        time.Advance(0.001);
        engine.Step();
        locator->Tick();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    /// Runs frames until the condition holds. Returns false if it still doesn't after a minute.
    bool Until(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            Frame();
        }
        return true;
    }
    /// Runs frames until no requests are pending any more. Requests that are made before the first connection
    /// don't count as pending, so this waits for the connection, too.
    void Settle() {
        int quiet = 0;
        EXPECT_TRUE(Until([&] {
            const bool isBusy = Play().RequestsInProgressCount() > 0 || server.HasUnfinishedResponse();
            quiet = _hasNetwork && !isBusy ? quiet + 1 : 0;
            return quiet > 30;
        }));
    }

    Gameplay& Play() { return game->Gameplay(); }
    model::Root& Data() { return game->DataWarehouse().Data(); }

    /// Returns the tasks of the requests that the server has received since the last call.
    framework::Lines TakeTasks() {
        framework::Lines tasks = server.Tasks();
        server.ForgetRequests();
        return tasks;
    }
    std::vector<model::GameState> TakeStates() { return std::exchange(_states, {}); }

    void LogIn(std::int64_t playerId) {
        std::string token;
        server.With([&](server::World& world) { token = world.FindPlayer(playerId)->token; });
        game->LocalData().token.Set(token);
        Play().gameActions.Start();
        Settle();
        ASSERT_TRUE(Data().player);
        TakeTasks();
        TakeStates();
    }

    void OnEvent(const model::GameStateEventData& event) override { _states.push_back(event.state); }
    void OnEvent(const NetworkStatusEvent&) override { _hasNetwork = true; }

    server::GameServer server;
    model::GameSettings settings;
    platform::FileKeyStore keys{folder.path / "key"};
    std::optional<framework::JsonFileLocalDataStorage> storage;
    std::optional<Game> game;

private:
    std::vector<model::GameState> _states;
    bool _hasNetwork = false;
};

}  // namespace game
