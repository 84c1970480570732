#pragma once

#include <memory>
#include <string>

#include "platform/websocket/IWebSocket.h"

namespace platform {

/// A connection over Boost.Beast. All of them share one thread for the network.
class BeastWebSocket final : public IWebSocket {
public:
    /// A listener that is gone hears nothing; one that is told something stays alive meanwhile.
    BeastWebSocket(WebSocketConfig config, std::weak_ptr<IWebSocketListener> listener, WebSocketReader reader,
                   PostToMainThread post);
    ~BeastWebSocket() override;

    void Open() override;
    void Close() override;
    void SendText(std::string text) override;
    void SendBinary(std::string data) override;
    WebSocketState State() const override;
    std::chrono::milliseconds Latency() const override;
    std::chrono::milliseconds Silence() const override;

private:
    class Connection;

    /// Outlives this object for as long as saying goodbye takes.
    const std::shared_ptr<Connection> _connection;
};

}  // namespace platform
