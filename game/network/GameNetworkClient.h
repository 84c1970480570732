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

/// Sends the requests in Requests.h to the game server, one after another: each waits until the response to
/// the previous one has been merged into the state tree. Also watches the connection, but leaves it to `Game`
/// to restore it. Main thread only. Callbacks may restart the communication.
class GameNetworkClient final : public framework::IMainThreadTicker, public framework::WeakTarget {
public:
    using Action = std::function<void()>;
    /// `success` is false if the response contains an error or couldn't be merged.
    using ResponseCallback = std::function<void(bool success)>;

    /// `gameRestart` is called when a response is overdue.
    GameNetworkClient(const model::GameSettings& settings, Action gameRestart);
    ~GameNetworkClient() override;

    /// Connects. `restart` is called when connecting fails or the connection is lost, but not after HTTP
    /// status 502, which counts as maintenance.
    void Initialize(framework::ILogger& logger, model::GameDataWarehouse& dataWarehouse,
                    LocalDataManager& localData, AnalyticsParameters& analyticsParameters, Action restart);

    void SendMessage(NetworkMessage message, ResponseCallback onResponseReceived = {});
    /// Drops all requests without calling their callbacks, and connects again, at the earliest one second
    /// after the previous call.
    void RecreateClient(std::string_view reason, Action onConnectionCreatedOnce = {},
                        Action onServerDownOnce = {});
    /// Drops all requests without calling their callbacks, and keeps the connection. If one of them has
    /// already been sent, its response still updates the state tree.
    void DropRequests(std::string reason);
    /// Closes the connection until the next `RecreateClient`. Still handles a response that the warehouse has
    /// already received.
    void StopCommunication();

    /// Whether the player's data has arrived and there is a token for requests.
    bool IsPlayerLoggedIn() const;
    /// Requests the latest changes to the player. Does nothing if no player is logged in.
    void UpdatePlayerData();
    /// How many seconds to wait before sending this request: 0 unless the server has left it unanswered more
    /// than once in a row. Since that ends the connection each time, the pauses get longer and longer.
    double PauseBefore(const NetworkMessage& message) const;
    /// The number of requests that have been sent and wait for their response: 0 or 1.
    int WaitingForRequestsCount() const { return _waiting ? 1 : 0; }
    /// See `ConnectionHandler::delayMilliseconds`.
    int DelayMilliseconds() const { return _delayMilliseconds; }
    void SetDelayMilliseconds(int delay);

    game::NetworkSettings& NetworkSettings() { return *_networkSettings; }

    /// The warehouse calls this after it has merged a response.
    void OnNetworkResponse(const model::NetworkResponseArrived& response);
    void Tick() override;

private:
    struct ScheduledMessage {
        NetworkMessage message;
        ResponseCallback onResponseReceived;
    };
    /// The request that is waiting for its response.
    struct RequestData {
        int id;
        std::string message;
        int webClientId;
        double startSeconds;
    };

    /// How many times in a row a request has gone unanswered, and when that last happened.
    struct Unanswered {
        int times = 0;
        double lastSeconds = 0;
    };

    void SendNext();
    void FinishRequest(bool success);
    /// The name of the last queued request that the player has to wait for; empty if there is none.
    std::string GetBlockReason() const;
    /// Unblocks the player's input, because the requests that block it won't get a response any more.
    void UnblockInput(std::string reason);

    /// Reports when the server falls silent, and when it responds again. While no request is waiting, only
    /// the missing responses to pings show that the connection is dead.
    void WatchSilence();
    void ReportMissingResponse();
    void RecordUnanswered();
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
    /// Reports a problem if connecting takes long. Stopped when the connection is open or has been given up.
    engine::RoutineHandle _slowConnection;
    std::optional<double> _lastRecreationSeconds;
    Action _onConnectionCreatedOnce;
    Action _onServerDownOnce;
    int _delayMilliseconds = 0;
    bool _appIsClosing = false;

    /// The requests that haven't been answered yet. If one of them has been sent, it is the first.
    std::deque<ScheduledMessage> _scheduledMessages;
    std::optional<RequestData> _waiting;
    /// Keyed by `NetworkMessage::Content`.
    std::map<std::string, Unanswered> _unanswered;
    /// Whether the connection has failed or has been closed. Until the next `RecreateClient`, requests get no
    /// response, so they don't block the player's input.
    bool _isCutOff = false;
    /// True from sending a request until its callback has run, `DropRequests` drops it, or the next
    /// connection is created.
    bool _isSending = false;
    engine::RoutineHandle _keepAlive;
    int _checkFramesDelay = 1;
    /// Whether the server has fallen silent and this has been reported.
    bool _isServerSilent = false;
};

}  // namespace game
