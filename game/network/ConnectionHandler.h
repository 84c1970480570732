#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/core/ILogger.h"
#include "game/model/NetworkResponse.h"

namespace framework {
class Client;
struct ConnectionConfig;
}  // namespace framework

namespace game {

class NetworkSettings;

namespace model {
class GameDataWarehouse;
}

/// A single connection to the game server. Passes the data that arrives to the warehouse. Create it with
/// make_shared.
class ConnectionHandler : public std::enable_shared_from_this<ConnectionHandler> {
public:
    /// At most one of `onClose`, `onError` and `onServerDown` is called. No callback is called after `Close`.
    struct Callbacks {
        std::function<void()> onOpen;
        std::function<void()> onClose;
        std::function<void()> onError;
        /// Called instead of `onError` if a gateway responds with HTTP status 502, because it can't reach the
        /// game server behind it.
        std::function<void()> onServerDown;
    };

    ConnectionHandler(std::shared_ptr<framework::ILogger> logger, Callbacks callbacks,
                      model::GameDataWarehouse& dataWarehouse);

    /// Call this only once. If the server's address is missing or invalid, this only logs an error and calls
    /// no callback.
    void Connect(const NetworkSettings& networkSettings, const framework::ConnectionConfig& config);
    void Close();

    /// Returns false if the connection isn't open.
    bool Send(std::string message);

    bool IsConnected() const;
    /// See `framework::Client`.
    bool IsServerSilent() const;
    /// The id of the WebSocket client; 0 if there is none.
    int Id() const;

    /// Delays each message before it is sent, to test the game on a slow connection. Ignored in production
    /// builds.
    int delayMilliseconds = 0;

private:
    void OnOpened();
    void OnClosed();
    void OnFailed();
    void OnDataReceived(model::NetworkResponse response);

    const std::shared_ptr<framework::ILogger> _logger;
    Callbacks _callbacks;
    model::GameDataWarehouse& _dataWarehouse;
    std::shared_ptr<framework::Client> _client;
};

}  // namespace game
