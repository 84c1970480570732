#include "game/actions/Game.h"

#include <utility>

#include "framework/core/Format.h"
#include "framework/core/IDispatcher.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/Player.h"

namespace game {

using model::GameState;
using model::GameStateEventData;
using model::PlayerLoggedInEventData;
using model::RaiseEvent;

Game::Game(const model::GameSettings& settings)
    : _gameplay(*this), _networkClient(settings, [this] { Restart(); }) {}

Game::~Game() {
    if (!_services) return;
    _services->RemoveService<DeepLinks>();
    _services->RemoveService<AnalyticsParameters>();
    _services->RemoveService<game::Gameplay>();
    _services->RemoveService<model::GameDataWarehouse>();
    _services->RemoveService<LocalDataManager>();
}

void Game::Initialize(framework::ServiceLocator& services, framework::ILocalDataStorage& localDataStorage,
                      platform::IKeyStore& keyStore) {
    _services = &services;
    _logger = services.Logger().GetWrapper("GAME");
    framework::EventsHub* const eventsHub = &services.EventsHub();

    _localData.emplace(*_logger, localDataStorage, keyStore, eventsHub);
    services.AddService<LocalDataManager>(&*_localData);

    const model::Root& data = _warehouse.Data();
    _battleDataHandler.emplace(_logger.get(), eventsHub);
    _playerInventory.emplace(data, *_localData, eventsHub);
    _playerSeasonPass.emplace(data, *_localData, eventsHub);
    _playerOffers.emplace(data, *_localData, eventsHub);
    _playerChests.emplace(data, *_localData, eventsHub);
    _giftsInventory.emplace(data, eventsHub);

    _warehouse.Initialize(&*_battleDataHandler, *_logger,
                          [this](const model::NetworkResponseArrived& response) {
                              _networkClient.OnNetworkResponse(response);
                          });
    services.AddService<model::GameDataWarehouse>(&_warehouse);
    _gameplay.Initialize(*_logger);
    services.AddService<game::Gameplay>(&_gameplay);

    services.ApplicationController().AddOnApplicationPause(framework::Bind<&Game::OnAppPause>(this));
    services.AddService<AnalyticsParameters>(&_analyticsParameters);
    _deepLinks.emplace(data, [this] { _gameplay.socialActions.SendDeepLinks(); });
    services.AddService<DeepLinks>(&*_deepLinks);

    _networkClient.Initialize(*_logger, _warehouse, *_localData, _analyticsParameters,
                              [this] { RestoreCommunication(); });
    eventsHub->Subscribe<model::ForceInit>(this);
}

void Game::Restart() {
    _logger->Info("game restart");
    _isStarting = true;
    RestartInternal(true);
}

void Game::Reload() {
    _logger->Info("game reload");
    RestartInternal(false);
}

void Game::StopTutorial() {
    RaiseEvent<model::StopTutorialEventData>();
}

void Game::FinishStart() {
    // Cancel other starts that haven't reached the login yet: they would open the first screen again.
    BeginStart();
    if (std::exchange(_isStarting, false)) _guildId = MyGuildId();
    _isLoggingInAgain = false;
    _gameplay.ReportLostRequests();
}

void Game::FailStart() {
    if (_isLoggingInAgain) Restart();
}

void Game::OnEvent(const PlayerLoggedInEventData&) {
    _services->EventsHub().Unsubscribe<PlayerLoggedInEventData>(this);
    // Start over if the guild has changed since the last full start. For example, a guild may have accepted
    // the player's application, or the response to joining one was lost. Players who were kicked out of their
    // guild are handled by the screens.
    const auto& player = _warehouse.Data().player;
    const bool isThrownOut = MyGuildId() == 0 && (!player || player->WasKickedFromGuild());
    if (MyGuildId() != _guildId && !isThrownOut) return Restart();
    RaiseEvent<model::RefreshDataEventData>();
}

void Game::OnEvent(const model::ForceInit& forceInit) {
    if (forceInit.Value() == 1) Restart();
}

void Game::OnAppPause(bool paused) {
    // While an app starts, the system may pause and resume it although the player hasn't left it.
    constexpr int LAST_STARTING_FRAME = 9;
    if (_services->FrameCountProvider().GetFrameCount() <= LAST_STARTING_FRAME) return;
    paused ? _networkClient.StopCommunication() : RestoreCommunication();
}

void Game::RestoreCommunication() {
    const bool isInMaintenance = ValueOf(_warehouse.Data().maintenanceOn) > 0;
    _isStarting || isInMaintenance || !_networkClient.IsPlayerLoggedIn() ? Restart() : Reload();
}

void Game::RestartInternal(bool fullGameReload) {
    _logger->Info(framework::SafeFormat("reload internal, full reload: {0}", fullGameReload));
    RaiseEvent<GameStateEventData>(GameState::SoftReloadStarted);
    const auto reportEnd = [fullGameReload] {
        RaiseEvent<GameStateEventData>(fullGameReload ? GameState::HardReloadFinished
                                                      : GameState::SoftReloadFinished);
    };
    const auto onConnectionCreated = [=, this] {
        reportEnd();
        fullGameReload ? StartAgain() : LogInAgain();
    };
    _isLoggingInAgain = false;
    _gameplay.MarkRequestsAsLost();
    _networkClient.RecreateClient("game restart", onConnectionCreated, reportEnd);
}

void Game::StartAgain() {
    // Drop the requests that were made since the restart began, mostly by screens that close now.
    BeginStart();
    _gameplay.MarkRequestsAsLost();
    _networkClient.DropRequests("new start");
    StopTutorial();
    // Queued behind the event that stops the tutorial, so that its listeners still find the data.
    _services->Dispatcher().TryExecuteOnMainThreadAsync([this] { _warehouse.ClearAllData(); });
    RaiseEvent<GameStateEventData>(GameState::Startup);
}

void Game::LogInAgain() {
    // Drop the requests that screens have made since the reload began: they would be sent before the login,
    // and may be about something that is over.
    _gameplay.MarkRequestsAsLost();
    _networkClient.DropRequests("new login");
    RaiseEvent<GameStateEventData>(GameState::SoftReloadStarted);
    _isLoggingInAgain = true;
    _warehouse.Data().MarkDeletableDataToClear();
    _services->EventsHub().Subscribe<PlayerLoggedInEventData>(this);
    _gameplay.gameActions.Start(std::make_shared<const PlayerLoggedInEventData>(),
                                [] { RaiseEvent<GameStateEventData>(GameState::SoftReloadFinished); });
}

std::int64_t Game::MyGuildId() const {
    const auto& player = _warehouse.Data().player;
    return player ? ValueOf(player->guildId) : 0;
}

}  // namespace game
