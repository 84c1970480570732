#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/PostToMainThread.h"
#include "platform/websocket/WebSocketAddress.h"

namespace platform {

enum class WebSocketState { Connecting, Open, Closing, Closed };

struct WebSocketConfig {
    WebSocketAddress address;
    /// For each try to reach the server.
    std::chrono::milliseconds connectTimeout = std::chrono::seconds(20);
    /// For everything until the connection is open.
    std::chrono::milliseconds timeout = std::chrono::seconds(60);
    /// A server that answered and refused is not asked again.
    int maxRetries = 1;
    /// Only with pings does silence mean anything: then the connection fails after this much of it.
    bool sendPings = false;
    std::chrono::milliseconds pingInterval = std::chrono::seconds(1);
    std::chrono::milliseconds closeAfterSilence = std::chrono::seconds(2);
    /// Of zlib, 0 to 9.
    int compressionLevel = 6;
    std::size_t minLengthToCompress = 256;
};

/// A message as it came. The connection reads no further while too much is held, so let it go when it is done
/// with.
using WebSocketData = std::shared_ptr<const std::string>;

/// Gets each message at once, on the network's own thread, which serves all connections: what takes long goes
/// elsewhere. Not called any more once the connection is destroyed.
using WebSocketReader = std::function<void(const WebSocketData& data, bool isText)>;

/// Hears what else happens to a connection: on the main thread, in order, and nothing after its end.
class IWebSocketListener {
public:
    virtual ~IWebSocketListener() = default;

    /// The HTTP status that the server gave the wish for a connection; 101 means yes.
    virtual void OnAnswered(int status) = 0;
    virtual void OnOpened() = 0;

    /// One of these two is the end. This one when a side has closed the connection properly.
    virtual void OnClosed(std::uint16_t code, const std::string& message) = 0;
    virtual void OnError(const std::string& reason) = 0;
};

/// One connection to a WebSocket server; used on the main thread. Destroying it closes it and ends the
/// events.
class IWebSocket {
public:
    virtual ~IWebSocket() = default;

    /// Once.
    virtual void Open() = 0;
    /// What was sent before still goes out.
    virtual void Close() = 0;

    /// Both need an open connection and do nothing otherwise.
    virtual void SendText(std::string text) = 0;
    virtual void SendBinary(std::string data) = 0;

    virtual WebSocketState State() const = 0;
    /// How long the latest ping took; 0 before.
    virtual std::chrono::milliseconds Latency() const = 0;
    /// For how long nothing has come, not even a ping's answer; 0 without pings and before the connection is
    /// open.
    virtual std::chrono::milliseconds Silence() const = 0;
};

}  // namespace platform
