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

/// One connection to a server, for one try: who wants another one makes a new client, with make_shared. It is
/// used on the main thread and may be closed and let go from inside its own callbacks.
class Client final : public platform::IWebSocketListener, public std::enable_shared_from_this<Client> {
public:
    using Callback = std::function<void()>;
    /// Reads a frame beside the main thread and answers what the main thread has to do about it.
    using FrameReader = std::function<FrameQueue::MainThreadAction(std::string_view frame)>;

    /// The separator stands between the messages of a frame; it only serves the log.
    Client(platform::WebSocketAddress address, ILogger& logger, IBackgroundWorker& backgroundWorker,
           FrameReader reader, platform::LogLevel logLevel, std::string separator,
           const ConnectionConfig& config);

    /// At most one of the callbacks that tell the end is called, after everything that arrived before it.
    void Connect(Callback onOpenOnce, Callback onCloseOnce, Callback onErrorOnce);
    /// For good.
    void Close();

    /// What is sent before the connection is open goes out when it is. False when it will never go out.
    bool SendBinary(std::string data);
    bool SendText(std::string text);

    bool IsConnected() const;
    /// Whether the server has left several pings unanswered, and all else. Never without pings.
    bool IsServerSilent() const;
    /// Counts the clients of this run from 1.
    int Id() const { return _id; }
    /// What the server answered to the wish for a connection, as HTTP status; 0 before.
    int StatusCode() const { return _statusCode; }

private:
    struct Message {
        std::string data;
        bool isText;
    };

    void OnAnswered(int status) override;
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
    /// Shared with the background.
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
