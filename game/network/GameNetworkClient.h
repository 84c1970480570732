#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Routine.h"
#include "framework/core/ILogger.h"
#include "framework/core/IMainThreadTicker.h"
#include "framework/core/WeakTarget.h"
#include "game/model/NetworkResponse.h"
#include "game/network/NetworkMessage.h"

namespace game {

class AnalyticsParameters;
class ConnectionHandler;
class GameStateChanges;
class LocalDataManager;
class NetworkSettings;
class PlayerHandler;

namespace model {
class GameDataWarehouse;
class GameSettings;
}  // namespace model

/// The road of all requests to the game server: one after another, the next only when the reply to the one
/// before is part of the state tree. Watches over the connection too, but leaves it to the game to restore
/// it. For the main thread; callbacks may restart the communication.
class GameNetworkClient final : public framework::IMainThreadTicker, public framework::WeakTarget {
public:
    using Action = std::function<void()>;
    /// Takes whether the server agreed.
    using ResponseCallback = std::function<void(bool success)>;

    /// `gameRestart` is called when a reply is overdue.
    GameNetworkClient(const model::GameSettings& settings, Action gameRestart);
    ~GameNetworkClient() override;

    /// Connects. `restart` is called when the connection is lost.
    void Initialize(framework::ILogger& logger, model::GameDataWarehouse& dataWarehouse,
                    LocalDataManager& localData, AnalyticsParameters& analyticsParameters, Action restart);

    void SendMessage(NetworkMessage message, ResponseCallback onResponseReceived = {});
    /// Drops all requests, without calling their callbacks, and connects anew, but not more than once a
    /// second.
    void RecreateClient(std::string_view reason, Action onConnectionCreatedOnce = {},
                        Action onServerDownOnce = {});
    /// Drops all requests without calling their callbacks, and keeps the connection. If one of them has
    /// already been sent, its response still updates the state tree.
    void DropRequests(std::string reason);
    /// There is no connection until the next `RecreateClient`. An answer that has come is handed out before.
    void StopCommunication();

    /// There is a player, and a token to speak for him.
    bool IsPlayerLoggedIn() const;
    /// Asks for what has changed about the player.
    void UpdatePlayerData();
    /// For how many seconds this had better not be sent: 0, unless the server has left it unanswered more
    /// than once. Each time has ended the connection, so it gets longer and longer.
    double PauseBefore(const NetworkMessage& message) const;
    /// Requests on their way.
    int WaitingForRequestsCount() const { return _waiting ? 1 : 0; }
    /// See `ConnectionHandler`.
    int DelayMilliseconds() const { return _delayMilliseconds; }
    void SetDelayMilliseconds(int delay);

    game::NetworkSettings& NetworkSettings() { return *_networkSettings; }

    /// For the warehouse, after it has merged the reply.
    void OnNetworkResponse(const model::NetworkResponseArrived& response);
    void Tick() override;

private:
    struct ScheduledMessage {
        NetworkMessage message;
        ResponseCallback onResponseReceived;
    };
    /// The request that waits for its reply.
    struct RequestData {
        int id;
        std::string message;
        int webClientId;
        double startSeconds;
    };

    /// How often in a row a request has had no answer, and when it was the last time.
    struct Unanswered {
        int times = 0;
        double lastSeconds = 0;
    };

    void SendNext();
    void FinishRequest(bool success);
    /// The latest of those queued requests that the player has to wait for; empty when there is none.
    std::string GetBlockReason() const;
    /// Nobody has to wait for answers that can't come.
    void ReleasePlayer(std::string reason);

    /// Who asks for nothing learns from the pings that the connection is dead.
    void WatchSilence();
    void ReportMissingResponse();
    void CountUnanswered();
    void ClearWaiting();
    std::string ToDebugText(const RequestData& request) const;

    void KeepAlive();
    void StopKeepAlive();

    void CreateConnection(const std::string& reason);
    void OnConnectionOpen();
    void OnConnectionClose();
    void OnMessageFailure();
    void OnServerDown();
    void HandleLostConnection();
    void SetMaintenance();

    void OnAppQuit();
    void OnAppPause();

    const model::GameSettings& _settings;
    const Action _gameRestart;
    Action _restart;
    std::shared_ptr<framework::ILogger> _logger;
    model::GameDataWarehouse* _warehouse = nullptr;
    LocalDataManager* _localData = nullptr;
    AnalyticsParameters* _analyticsParameters = nullptr;
    std::unique_ptr<game::NetworkSettings> _networkSettings;
    std::unique_ptr<GameStateChanges> _gameStateChanges;
    std::unique_ptr<PlayerHandler> _playerHandler;

    std::shared_ptr<ConnectionHandler> _connection;
    engine::RoutineHandle _connectionCreation;
    /// Until the connection stands, or there is none to wait for: tells the player that it takes long.
    engine::RoutineHandle _slowConnection;
    std::optional<double> _lastRecreationSeconds;
    Action _onConnectionCreatedOnce;
    Action _onServerDownOnce;
    int _delayMilliseconds = 0;
    bool _appIsClosing = false;

    /// The head is the one on its way, if there is one.
    std::deque<ScheduledMessage> _scheduledMessages;
    std::optional<RequestData> _waiting;
    /// By their content.
    std::map<std::string, Unanswered> _unanswered;
    /// Until the next `RecreateClient` there is no server to wait for.
    bool _isCutOff = false;
    /// From the sending of a request until its callback has run.
    bool _isSending = false;
    engine::RoutineHandle _keepAlive;
    int _checkFramesDelay = 1;
    /// And the player has been told.
    bool _isServerSilent = false;
};

}  // namespace game
