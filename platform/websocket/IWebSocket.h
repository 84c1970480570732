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
    /// The time limit for reaching the server in each attempt, and again for the TLS handshake.
    std::chrono::milliseconds connectTimeout = std::chrono::seconds(20);
    /// The time limit until the connection is open, including all retries.
    std::chrono::milliseconds timeout = std::chrono::seconds(60);
    /// The maximum number of further attempts if the server can't be reached or doesn't respond. A server
    /// that has refused the connection isn't tried again.
    int maxRetries = 1;
    /// Whether to send pings. If they are sent, the connection fails when nothing has arrived for
    /// `closeAfterSilence`.
    bool sendPings = false;
    std::chrono::milliseconds pingInterval = std::chrono::seconds(1);
    std::chrono::milliseconds closeAfterSilence = std::chrono::seconds(2);
    /// The level of zlib, from 0 to 9.
    int compressionLevel = 6;
    std::size_t minLengthToCompress = 256;
};

/// A received message. While too much received data is in use, the connection stops reading, so release each
/// message as soon as you have processed it.
using WebSocketData = std::shared_ptr<const std::string>;

/// Called with each message as soon as it arrives, on the network thread. All connections share this thread,
/// so do slow work elsewhere. Not called after the connection has been destroyed.
using WebSocketReader = std::function<void(const WebSocketData& data, bool isText)>;

/// Receives the events of a connection, except for its messages: on the main thread, in order, and none after
/// the connection has ended.
class IWebSocketListener {
public:
    virtual ~IWebSocketListener() = default;

    /// `status` is the HTTP status of the response to the connection request; 101 means that the server has
    /// accepted.
    virtual void OnResponse(int status) = 0;
    virtual void OnOpened() = 0;

    /// The last event is one of these two: `OnClosed` if either side has closed the connection properly,
    /// otherwise `OnError`.
    virtual void OnClosed(std::uint16_t code, const std::string& message) = 0;
    virtual void OnError(const std::string& reason) = 0;
};

/// A single connection to a WebSocket server. Use it on the main thread. Destroying it closes the connection
/// and stops all events.
class IWebSocket {
public:
    virtual ~IWebSocket() = default;

    /// Call this only once.
    virtual void Open() = 0;
    /// Sends the messages that are still queued, and then closes the connection. If this takes more than a
    /// few seconds, the connection fails.
    virtual void Close() = 0;

    /// Messages are dropped unless the connection is open.
    virtual void SendText(std::string text) = 0;
    virtual void SendBinary(std::string data) = 0;

    virtual WebSocketState State() const = 0;
    /// How long the server took to respond to the latest ping that it has answered; 0 before the first
    /// response. Too short if the response took longer than `pingInterval`.
    virtual std::chrono::milliseconds Latency() const = 0;
    /// The time since anything last arrived, including responses to pings. 0 if the connection isn't open or
    /// sends no pings.
    virtual std::chrono::milliseconds Silence() const = 0;
};

}  // namespace platform
