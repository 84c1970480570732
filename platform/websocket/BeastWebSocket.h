#pragma once

#include <memory>
#include <string>

#include "platform/websocket/IWebSocket.h"

namespace platform {

/// A WebSocket connection that uses Boost.Beast. All connections share one network thread.
class BeastWebSocket final : public IWebSocket {
public:
    /// Doesn't keep the listener alive, except while calling it. Events for a destroyed listener are dropped.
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

    /// Outlives this object until the connection has ended.
    const std::shared_ptr<Connection> _connection;
};

}  // namespace platform
