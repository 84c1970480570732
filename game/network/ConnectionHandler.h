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

/// One connection to the game server: what comes over it goes to the warehouse. Made with make_shared.
class ConnectionHandler : public std::enable_shared_from_this<ConnectionHandler> {
public:
    /// At most one of the last three is called; none after `Close`.
    struct Callbacks {
        std::function<void()> onOpen;
        std::function<void()> onClose;
        std::function<void()> onError;
        /// Instead of `onError` when there is somebody, but no game server behind him.
        std::function<void()> onServerDown;
    };

    ConnectionHandler(std::shared_ptr<framework::ILogger> logger, Callbacks callbacks,
                      model::GameDataWarehouse& dataWarehouse);

    /// Once. Without a usable address it stays unconnected and tells so only in the log.
    void Connect(const NetworkSettings& networkSettings, const framework::ConnectionConfig& config);
    void Close();

    /// False when the connection isn't open.
    bool Send(std::string message);

    bool IsConnected() const;
    /// See `framework::Client`.
    bool IsServerSilent() const;
    /// Of the WebSocket client, 0 without one.
    int Id() const;

    /// Holds each message back for so long, to see how the game bears it. Not in production builds.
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
