/*
 * Queues requests and has one at a time under way: `SendMessage` appends, `SendNext` sends the
 * first, and `FinishRequest` removes it after its response has been merged and sends the next.
 * `_waiting` describes the request under way, while `_isSending` holds back the queue until its
 * callback has returned. A lost connection leads to `StopCommunication` and the restart callback;
 * requests flow again only after `RecreateClient`. `Tick` looks for a silent server and for
 * overdue responses. `Initialize` must come before the first request, because it sets the logger
 * and the warehouse.
 */
#include "game/network/GameNetworkClient.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "framework/core/FindService.h"
#include "framework/core/Format.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/GameSettings.h"
#include "game/model/Player.h"
#include "game/network/AnalyticsParameters.h"
#include "game/network/ConnectionHandler.h"
#include "game/network/NetworkSettings.h"
#include "game/network/NetworkStatusEvent.h"
#include "game/network/Requests.h"
#include "game/rules/GameStateChanges.h"
#include "game/rules/PlayerHandler.h"

namespace game {
namespace {

using framework::FindService;
using framework::ICoroutineRunner;
using framework::SafeFormat;
using model::MessageEventData;
using model::RaiseEvent;
using Status = NetworkStatusEvent::StatusType;

constexpr double RECONNECT_DELAY_SECONDS = 1;
/// How long connecting usually takes at most. After this time it may still succeed, but the player should
/// know what the game is waiting for.
constexpr double USUAL_CONNECTING_SECONDS = 8;
// A gateway's 502 doesn't tell how long the server will be down, so 15 minutes are assumed.
constexpr std::int64_t SERVER_DOWN_MAINTENANCE_SECONDS = 900;
/// The pause after a request has gone unanswered twice. Each further pause is four times as long.
constexpr double FIRST_PAUSE_SECONDS = 120;
// `Tick` counts this down before it looks for an overdue response: with 5, it skips four ticks and
// checks on the fifth. This leaves time to merge a response after the app resumes.
constexpr int CHECK_FRAMES_DELAY_AFTER_PAUSE = 5;

double Now() {
    return framework::Services::Core()->TimestampGenerator().GetSecondsFromStartup();
}

// If there is no runner, the action is dropped and the handle is empty.
engine::RoutineHandle Schedule(double seconds, std::function<void()> action) {
    auto* const runner = FindService<ICoroutineRunner>();
    return runner ? runner->ScheduleWithSecondsRealtime(std::move(action), static_cast<float>(seconds))
                  : engine::RoutineHandle();
}

void Stop(engine::RoutineHandle& routine) {
    if (auto* const runner = FindService<ICoroutineRunner>()) runner->Stop(routine);
}

}  // namespace

GameNetworkClient::GameNetworkClient(const model::GameSettings& settings, Action gameRestart)
    : _settings(settings), _gameRestart(std::move(gameRestart)) {}

GameNetworkClient::~GameNetworkClient() {
    // The scheduled actions and the connection's callbacks capture `this`, so they must be stopped
    // before the members are destroyed.
    Stop(_connectionCreation);
    Stop(_slowConnection);
    Stop(_keepAlive);
    if (_connection) _connection->Close();
    if (framework::Services::Initialized()) framework::Services::Core()->RemoveTicker(this);
}

void GameNetworkClient::Initialize(framework::ILogger& logger, model::GameDataWarehouse& dataWarehouse,
                                   LocalDataManager& localData, AnalyticsParameters& analyticsParameters,
                                   Action restart) {
    _logger = logger.GetWrapper("NET_CLIENT");
    _warehouse = &dataWarehouse;
    _localData = &localData;
    _analyticsParameters = &analyticsParameters;
    _restart = std::move(restart);
    _networkSettings = std::make_unique<game::NetworkSettings>(
        [&dataWarehouse] {
            // Looked up on each call, because the setup may not have arrived yet and may be
            // replaced later.
            const auto& setup = dataWarehouse.Data().setup;
            return setup ? ValueOf(setup->assetsUrl) : std::nullopt;
        },
        _settings);
    _gameStateChanges = std::make_unique<GameStateChanges>([this] { StopCommunication(); });
    _playerHandler = std::make_unique<PlayerHandler>(dataWarehouse.Data(), [this] { UpdatePlayerData(); });

    framework::ServiceLocator& services = *framework::Services::Core();
    services.ApplicationController().AddOnApplicationQuit(
        framework::Bind<&GameNetworkClient::OnAppQuit>(this));
    services.ApplicationController().AddOnApplicationPause(
        framework::Bind<&GameNetworkClient::OnAppPause>(this));
    // The first call connects at once and uses the warehouse and the network settings, so both
    // must be set by now.
    RecreateClient("initialization");
    services.AddTicker(this);
}

void GameNetworkClient::SendMessage(NetworkMessage message, ResponseCallback onResponseReceived) {
    // The request itself keeps the connection busy. `FinishRequest` starts the timer again after
    // the response.
    StopKeepAlive();
    _logger->Info(SafeFormat("schedule message to send (client id: {0}): {1}",
                             _connection ? _connection->Id() : 0, message.GetFullMessageName()));
    _analyticsParameters->AddToMessage(message);
    _scheduledMessages.push_back({std::move(message), std::move(onResponseReceived)});
    if (std::string reason = GetBlockReason(); !reason.empty() && !_isCutOff)
        RaiseEvent<MessageEventData>(true, std::move(reason));
    SendNext();
}

void GameNetworkClient::RecreateClient(std::string_view reason, Action onConnectionCreatedOnce,
                                       Action onServerDownOnce) {
    _onConnectionCreatedOnce = std::move(onConnectionCreatedOnce);
    _onServerDownOnce = std::move(onServerDownOnce);
    Stop(_connectionCreation);
    Stop(_slowConnection);
    if (_connection) _connection->Close();
    // Must come before `DropRequests`, which would otherwise find a waiting request and start the
    // keep-alive timer for the closed connection.
    ClearWaiting();
    _isCutOff = false;
    DropRequests("recreate client");
    StopKeepAlive();
    if (_appIsClosing) return;

    _logger->Info(SafeFormat("will create new connection, reason: {0}", reason));
    const double now = Now();
    // The delay counts from the previous call, not from the previous connection. After calls at
    // 10.0 and 10.3 s, the second connection is due at 11.0 s. Another call at 10.5 s cancels it
    // and connects at 11.3 s.
    const double earliest = _lastRecreationSeconds ? *_lastRecreationSeconds + RECONNECT_DELAY_SECONDS : now;
    _lastRecreationSeconds = now;
    if (earliest <= now) return CreateConnection(std::string(reason));
    _connectionCreation =
        Schedule(earliest - now, [this, text = std::string(reason)] { CreateConnection(text); });
}

void GameNetworkClient::DropRequests(std::string reason) {
    _scheduledMessages.clear();
    // If a request's callback has called this function, `_waiting` is already empty, and the next request is
    // sent as soon as the callback returns.
    if (_waiting) {
        // A late response to this request no longer matches `_waiting`, so `OnNetworkResponse`
        // ignores it and can't finish a newer request by mistake.
        _waiting.reset();
        _isSending = false;
        KeepAlive();
    }
    RaiseEvent<model::PaymentEventData>(model::PaymentEventData::StateType::Finished);
    RaiseEvent<MessageEventData>(false, std::move(reason));
}

void GameNetworkClient::StopCommunication() {
    if (_connection) _connection->Close();
    // First merge the data that has already arrived. The request's callback may restart the communication,
    // which the following lines then stop, too.
    if (_waiting) _warehouse->Tick();
    UnblockInput("communication stopped");
    ClearWaiting();
    StopKeepAlive();
    Stop(_connectionCreation);
    Stop(_slowConnection);
    // `FinishRequest` checks for the null `_connection` in case this was called by a request's
    // callback. The queue itself is kept, but nothing is sent from it without a connection.
    if (const auto connection = std::exchange(_connection, nullptr)) connection->Close();
    _onConnectionCreatedOnce = _onServerDownOnce = nullptr;
}

bool GameNetworkClient::IsPlayerLoggedIn() const {
    if (!_warehouse) return false;
    const auto& player = _warehouse->Data().player;
    return player && ValueOf(player->id) != 0 && _localData->HasToken();
}

void GameNetworkClient::UpdatePlayerData() {
    if (IsPlayerLoggedIn()) SendMessage(Requests::PlayerVoidMessage());
}

double GameNetworkClient::PauseBefore(const NetworkMessage& message) const {
    // `Content` leaves out the request's id, so a repeated request finds the count of its
    // predecessors.
    const auto request = _unanswered.find(message.Content());
    // If a request has gone unanswered only once, the connection may have been to blame.
    if (request == _unanswered.end() || request->second.times < 2) return 0;
    const auto& [times, lastSeconds] = request->second;
    // The pause is 120 s after two misses, 480 s after three and 1920 s after four, less the time
    // that has already passed. With two misses, the last one 50 s ago, 70 s remain.
    return std::max(0.0, lastSeconds + FIRST_PAUSE_SECONDS * std::pow(4, times - 2) - Now());
}

void GameNetworkClient::SetDelayMilliseconds(int delay) {
    // Kept here as well, because each new connection starts without a delay and gets it from
    // `CreateConnection`.
    _delayMilliseconds = delay;
    if (_connection) _connection->delayMilliseconds = delay;
}

void GameNetworkClient::OnNetworkResponse(const model::NetworkResponseArrived& response) {
    // Request ids start at 1, so 0 marks data that answers no request.
    if (response.reqId == 0) return _logger->Info("message with no req_id");
    if (!_waiting || _waiting->id != response.reqId) return;
    _logger->Info(SafeFormat("waiting message found: \"req_id\":{0}", response.reqId));
    // Emptied before the callback runs, so that `DropRequests` can tell that this request is no
    // longer under way.
    _waiting.reset();
    FinishRequest(response.success);
}

void GameNetworkClient::Tick() {
    WatchSilence();
    if (!_connection || (_checkFramesDelay > 0 && --_checkFramesDelay > 0) || !_waiting) return;
    // The cast drops fractions: with a limit of 20, a wait of 20.9 s is still accepted, and 21 s
    // is overdue.
    if (static_cast<int>(Now() - _waiting->startSeconds) > _settings.gameRestartOnNetworkNoResponse)
        ReportMissingResponse();
}

void GameNetworkClient::SendNext() {
    if (_isSending || _scheduledMessages.empty() || !_connection || !_connection->IsConnected()) return;
    const NetworkMessage& message = _scheduledMessages.front().message;
    // If sending fails, the request stays first in the queue, and the next `SendNext` tries it
    // again.
    if (!_connection->Send(message.ToText())) return;
    _isSending = true;
    // Sending succeeds even if nobody answers, so it must not hide a silence that `WatchSilence`
    // has reported.
    if (!_isServerSilent) RaiseEvent<NetworkStatusEvent>(Status::Connected);
    _waiting = {message.Id(), message.GetFullMessageName(), _connection->Id(), Now()};
    _logger->Info("adding response waiting data: " + ToDebugText(*_waiting));
}

void GameNetworkClient::FinishRequest(bool success) {
    // The answered request is the first in the queue, because only this method removes single
    // requests. It is moved out before its callback runs, since the callback may clear the queue
    // or add to it.
    const ScheduledMessage finished = std::move(_scheduledMessages.front());
    _scheduledMessages.pop_front();
    // The check saves building `Content`, which copies and writes the whole request, in the usual
    // case that nothing has gone unanswered.
    if (!_unanswered.empty()) _unanswered.erase(finished.message.Content());
    // Determined after the removal, so the input stays blocked if another blocking request is
    // still queued.
    const std::string reason = GetBlockReason();
    RaiseEvent<MessageEventData>(!reason.empty(), reason.empty() ? "no more blocking messages" : reason);
    try {
        if (finished.onResponseReceived) finished.onResponseReceived(success);
    } catch (...) {
        _logger->Exception(std::current_exception(), {"reply to " + finished.message.GetFullMessageName()});
    }
    _isSending = false;
    // The callback may have ended the communication.
    if (!_connection) return;
    KeepAlive();
    SendNext();
}

std::string GameNetworkClient::GetBlockReason() const {
    // Searches from the end: if A and C block but B between them doesn't, the reason is C until C
    // is finished.
    const auto last = std::find_if(_scheduledMessages.rbegin(), _scheduledMessages.rend(),
                                   [](const ScheduledMessage& s) { return s.message.IsBlocking(); });
    return last == _scheduledMessages.rend() ? "" : last->message.GetFullMessageName();
}

void GameNetworkClient::UnblockInput(std::string reason) {
    _isCutOff = true;
    RaiseEvent<MessageEventData>(false, std::move(reason));
}

void GameNetworkClient::WatchSilence() {
    const bool isSilent = _connection && _connection->IsServerSilent();
    // `exchange` stores the new state and returns the old one, so an event is raised only when the
    // state changes, not on each tick.
    if (isSilent == std::exchange(_isServerSilent, isSilent)) return;
    RaiseEvent<NetworkStatusEvent>(isSilent ? Status::Error : Status::Connected);
}

void GameNetworkClient::ReportMissingResponse() {
    // A copy, because `ClearWaiting` empties `_waiting` before the log entry is written.
    // `_isSending` stays true, so nothing more is sent until a new connection is created.
    const RequestData late = *_waiting;
    RecordUnanswered();
    ClearWaiting();
    _logger->Warning(
        "waiting too long for response",
        {SafeFormat("{0}\ntime: {1} [s]", ToDebugText(late), static_cast<int>(Now() - late.startSeconds))});
    RaiseEvent<model::ErrorEventData>("network communication problem");
    // The next connection, if there is one, resets this status.
    RaiseEvent<NetworkStatusEvent>(Status::Error);
    _gameRestart();
}

void GameNetworkClient::RecordUnanswered() {
    // If the connection was dead, don't blame the request.
    if (!_waiting || _isServerSilent) return;
    // A request stays first in the queue while it is waiting, so this is the one that got no
    // response. An unknown key starts at 0.
    Unanswered& request = _unanswered[_scheduledMessages.front().message.Content()];
    ++request.times;
    request.lastSeconds = Now();
}

void GameNetworkClient::ClearWaiting() {
    _logger->Info("clearing on responses");
    _waiting.reset();
    // Without this, `WatchSilence` would take the removal of a silent connection for a recovery
    // and report `Connected`.
    _isServerSilent = false;
}

std::string GameNetworkClient::ToDebugText(const RequestData& request) const {
    return SafeFormat("client_id: WSC_{0} (current: {1}) \"req_id\"={2}: {3}", request.webClientId,
                      _connection ? _connection->Id() : 0, request.id, request.message);
}

void GameNetworkClient::KeepAlive() {
    if (!_settings.useCustomKeepAliveMechanism) return;
    // Replaces a running timer, so at most one is pending. When it fires, `UpdatePlayerData` sends
    // a request, and the response to that starts the next timer.
    Stop(_keepAlive);
    if (!IsPlayerLoggedIn()) return;
    const int delay = std::max(1, _settings.keepAliveDelaySec);
    _logger->Info(SafeFormat("keep alive send in {0} sec", delay));
    _keepAlive = Schedule(delay, [this] { UpdatePlayerData(); });
}

void GameNetworkClient::StopKeepAlive() {
    if (!_settings.useCustomKeepAliveMechanism) return;
    _logger->Info("stopping keep alive");
    Stop(_keepAlive);
}

void GameNetworkClient::CreateConnection(const std::string& reason) {
    const auto calling = [this](void (GameNetworkClient::*method)()) {
        return [this, method] { (this->*method)(); };
    };
    _connection = std::make_shared<ConnectionHandler>(
        _logger,
        ConnectionHandler::Callbacks{.onOpen = calling(&GameNetworkClient::OnConnectionOpen),
                                     .onClose = calling(&GameNetworkClient::OnConnectionClose),
                                     .onError = calling(&GameNetworkClient::OnMessageFailure),
                                     .onServerDown = calling(&GameNetworkClient::OnServerDown)},
        *_warehouse);
    _connection->delayMilliseconds = _delayMilliseconds;
    _connection->Connect(*_networkSettings, _settings.webSocketsConfig);
    _logger->Info(SafeFormat("recreating connection (id: {0}) reason: {1}", _connection->Id(), reason));
    // Only reports the delay. The attempt goes on, and `OnConnectionOpen` reports `Connected` if
    // it succeeds.
    _slowConnection =
        Schedule(USUAL_CONNECTING_SECONDS, [] { RaiseEvent<NetworkStatusEvent>(Status::Error); });
    KeepAlive();
    // A request sent on the previous connection can't be finished any more, so it must not hold
    // back the queue.
    _isSending = false;
}

void GameNetworkClient::OnConnectionOpen() {
    _logger->Info("connection open");
    Stop(_slowConnection);
    // Emptied before the call, so it runs only once, and a `RecreateClient` inside it can set a
    // new callback.
    if (const Action onCreated = std::exchange(_onConnectionCreatedOnce, nullptr)) onCreated();
    RaiseEvent<NetworkStatusEvent>(Status::Connected);
    SendNext();
}

void GameNetworkClient::OnConnectionClose() {
    _logger->Info("connection closed, recreating client");
    HandleLostConnection();
}

void GameNetworkClient::OnMessageFailure() {
    _logger->Info("message failure, recreating client");
    HandleLostConnection();
}

// Unlike a lost connection, this doesn't call `_restart`, so there is no new attempt until someone
// calls `RecreateClient`.
void GameNetworkClient::OnServerDown() {
    _logger->Info("message failure, server down");
    Stop(_slowConnection);
    SetMaintenance();
    UnblockInput("error");
    RaiseEvent<NetworkStatusEvent>(Status::ServerDown);
    if (const Action onServerDown = std::exchange(_onServerDownOnce, nullptr)) onServerDown();
}

void GameNetworkClient::HandleLostConnection() {
    // Must come first, because `StopCommunication` clears `_waiting` and `_isServerSilent`. If
    // that call still merges the response, `FinishRequest` erases the count again.
    RecordUnanswered();
    UnblockInput("error");
    RaiseEvent<NetworkStatusEvent>(Status::Error);
    StopCommunication();
    _restart();
}

void GameNetworkClient::SetMaintenance() {
    // A reference into the state tree, so a newly created object is stored there, too, and not
    // just sent with the event.
    std::shared_ptr<model::MaintenanceOn>& maintenance = _warehouse->Data().maintenanceOn;
    if (!maintenance) maintenance = std::make_shared<model::MaintenanceOn>();
    maintenance->Update(SERVER_DOWN_MAINTENANCE_SECONDS);
    maintenance->isServerDown = true;
    RaiseEvent(maintenance);
}

void GameNetworkClient::OnAppQuit() {
    // Set first, because `StopCommunication` may run a request's callback, and a `RecreateClient`
    // in it must not connect again.
    _appIsClosing = true;
    StopCommunication();
}

void GameNetworkClient::OnAppPause() {
    _checkFramesDelay = CHECK_FRAMES_DELAY_AFTER_PAUSE;
}

}  // namespace game
