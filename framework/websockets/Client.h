#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "framework/core/ConnectionConfig.h"
#include "framework/core/IBackgroundWorker.h"
#include "framework/core/ILogger.h"
#include "framework/websockets/FrameQueue.h"
#include "platform/websocket/IWebSocket.h"
#include "platform/websocket/TransportLog.h"

namespace framework {

/// A single connection to a server. To connect again, create a new client with make_shared. Use it on the
/// main thread only. Its callbacks may close and release it.
class Client final : public platform::IWebSocketListener, public std::enable_shared_from_this<Client> {
public:
    using Callback = std::function<void()>;
    /// Parses a frame off the main thread, and returns the action that the main thread should run for it.
    using FrameReader = std::function<FrameQueue::MainThreadAction(std::string_view frame)>;

    /// `separator` is the string between the messages in a frame. It is only used for logging.
    Client(platform::WebSocketAddress address, ILogger& logger, IBackgroundWorker& backgroundWorker,
           FrameReader reader, platform::LogLevel logLevel, std::string separator,
           const ConnectionConfig& config);

    /// Calls at most one of `onCloseOnce` and `onErrorOnce`, after everything that arrived before has been
    /// handled.
    void Connect(Callback onOpenOnce, Callback onCloseOnce, Callback onErrorOnce);
    /// Closes the connection for good. None of the callbacks passed to `Connect` is called afterwards.
    void Close();

    /// Messages that are sent before the connection is open are queued until then. Returns false for empty
    /// messages, and after `Close` or an error.
    bool SendBinary(std::string data);
    bool SendText(std::string text);

    bool IsConnected() const;
    /// Whether nothing has arrived from the server for several ping intervals, not even responses to pings.
    /// Always false if pings are turned off.
    bool IsServerSilent() const;
    /// The number of this client, counted from 1 in each run.
    int Id() const { return _id; }
    /// The HTTP status of the server's response to the connection request; 0 until it arrives.
    int StatusCode() const { return _statusCode; }

private:
    struct Message {
        std::string data;
        bool isText;
    };

    void OnResponse(int status) override;
    void OnOpened() override;
    void OnClosed(std::uint16_t code, const std::string& message) override;
    void OnError(const std::string& reason) override;

    bool Send(Message message);
    platform::WebSocketReader MakeReader() const;
    void HandleClosed(std::uint16_t code, const std::string& message);
    void HandleError(const std::string& reason);
    void Forget();

    const int _id;
    const platform::WebSocketAddress _address;
    const ConnectionConfig _config;
    const std::shared_ptr<const FrameReader> _reader;
    const std::string _separator;
    /// Shared with background threads.
    const std::shared_ptr<ILogger> _logger;
    const std::shared_ptr<platform::ITransportLogger> _transportLog;
    IBackgroundWorker& _backgroundWorker;
    const std::shared_ptr<FrameQueue> _received;

    std::unique_ptr<platform::IWebSocket> _webSocket;
    std::deque<Message> _sendQueue;
    Callback _onOpenOnce;
    Callback _onCloseOnce;
    Callback _onErrorOnce;
    int _statusCode = 0;
    bool _isClosed = false;
};

}  // namespace framework
