/*
 * Holds a connection to a server, which Connect opens and the transport reports on through
 * OnOpened, OnClosed and OnError. Messages sent before the connection is open wait in _sendQueue
 * until OnOpened. Received frames go from the transport to the function made by MakeReader, which
 * puts their parsing into _received. Closing and errors pass through that same queue, so that they
 * take their place behind frames that arrived earlier. Close is final for sending, while a
 * connection closed by the transport can be followed by another Connect.
 */
#include "framework/websockets/Client.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <utility>

#include "framework/core/Format.h"
#include "framework/core/SecretMask.h"
#include "framework/core/StringValidator.h"
#include "framework/websockets/SplitMessages.h"
#include "framework/websockets/TransportLogWrapper.h"
#include "platform/websocket/BeastWebSocket.h"

namespace framework {
namespace {

/// In bytes. Frames up to this size are usually parsed on the network thread, because waking another thread
/// would take longer.
constexpr std::size_t LARGEST_SMALL_FRAME = 4096;
/// The server counts as silent when nothing has arrived for more than this many ping intervals. After a
/// shorter time, the responses may just be late.
constexpr int UNANSWERED_PINGS = 3;

// Atomic, so that clients created on different threads still get different ids. The first id is 1.
int NextId() {
    static std::atomic<int> counter{0};
    return ++counter;
}

std::string_view GetName(platform::WebSocketState state) {
    constexpr std::array<std::string_view, 4> NAMES{"Connecting", "Open", "Closing", "Closed"};
    // The names have to stay in the order of the enum's values, which serve as the index.
    return NAMES[static_cast<std::size_t>(state)];
}

platform::WebSocketConfig ToTransport(const platform::WebSocketAddress& address,
                                      const ConnectionConfig& config) {
    using std::chrono::seconds;
    // A negative minimum length becomes 0 here, because the cast to an unsigned type would turn -1
    // into a huge number.
    return {.address = address,
            .connectTimeout = seconds(config.connectionTimeoutSec),
            .timeout = seconds(config.timeoutSec),
            .maxRetries = config.maxRetries,
            .sendPings = config.startPingThread,
            .pingInterval = seconds(config.pingFrequencySec),
            .closeAfterSilence = seconds(config.closeAfterNoMessageSec),
            .compressionLevel = static_cast<int>(config.compressionLevel),
            .minLengthToCompress = static_cast<std::size_t>(std::max(0, config.minDataLengthToCompress))};
}

/// Call this off the main thread, since frames may be large.
void LogReceived(ILogger& logger, std::string_view text, bool isText, std::size_t size,
                 std::string_view separator) {
    // Masks the whole frame before it is split, so that only masked text gets into the log. The
    // string has to outlive the views in `messages`. The logged length is that of the original
    // frame.
    const std::string masked = MaskSecrets(text);
    const std::vector<std::string_view> messages = SplitMessages(masked, separator);
    std::string lines;
    for (const std::string_view message : messages) lines.append(lines.empty() ? "" : "\n").append(message);
    logger.Info(SafeFormat("received {0} data (length: {1} count: {2}): {3}", isText ? "text" : "binary",
                           size, messages.size(), lines));
}

}  // namespace

// Members are initialised in the order of their declaration, whatever the order here. The class
// therefore has to declare _id before _logger, and _logger before _received, since each is used to
// create the next.
Client::Client(platform::WebSocketAddress address, ILogger& logger, IBackgroundWorker& backgroundWorker,
               FrameReader reader, platform::LogLevel logLevel, std::string separator,
               const ConnectionConfig& config)
    : _id(NextId()),
      _address(std::move(address)),
      _config(config),
      _reader(std::make_shared<const FrameReader>(std::move(reader))),
      _separator(std::move(separator)),
      _logger(logger.GetWrapper(SafeFormat("WSC_{0}", _id))),
      _transportLog(TransportLogWrapper::Install(logger, logLevel)),
      _backgroundWorker(backgroundWorker),
      _received(std::make_shared<FrameQueue>(backgroundWorker, _logger)) {}

void Client::Connect(Callback onOpenOnce, Callback onCloseOnce, Callback onErrorOnce) {
    // Covers Connecting and Open, which come first in the enum. The callbacks passed with a
    // skipped request are dropped, and those of the earlier request stay.
    if (_webSocket && _webSocket->State() <= platform::WebSocketState::Open) {
        return _logger->Info(SafeFormat("skipping connect request, state: {0}, is opened: {1}",
                                        GetName(_webSocket->State()), IsConnected()));
    }
    _onOpenOnce = std::move(onOpenOnce);
    _onCloseOnce = std::move(onCloseOnce);
    _onErrorOnce = std::move(onErrorOnce);
    _logger->Info("starting connection");
    // The transport gets only a weak reference to the client, which requires that a shared_ptr
    // owns the client. The dispatcher is captured by reference and has to outlive the socket.
    _webSocket = std::make_unique<platform::BeastWebSocket>(
        ToTransport(_address, _config), weak_from_this(), MakeReader(),
        [&dispatcher = _backgroundWorker.Dispatcher()](std::function<void()> action) {
            dispatcher.TryExecuteOnMainThreadAsync(std::move(action));
        });
    // Comes last because OnOpened uses both _webSocket and the callbacks.
    _webSocket->Open();
}

void Client::Close() {
    // Set before anything else is dropped. A close or an error that is still queued then does
    // nothing, so none of the callbacks run after this.
    _isClosed = true;
    _logger->Info(_webSocket
                      ? SafeFormat("closing connection, current state: {0}", GetName(_webSocket->State()))
                      : "not closing, web socket is null");
    Forget();
}

bool Client::IsServerSilent() const {
    // With a ping interval of 10 seconds, the server counts as silent after more than 30. Without
    // a socket the answer is false.
    return _webSocket &&
           _webSocket->Silence() > UNANSWERED_PINGS * std::chrono::seconds(_config.pingFrequencySec);
}

bool Client::SendBinary(std::string data) {
    return Send({std::move(data), false});
}

bool Client::SendText(std::string text) {
    return Send({std::move(text), true});
}

bool Client::IsConnected() const {
    return _webSocket && _webSocket->State() == platform::WebSocketState::Open;
}

void Client::OnResponse(int status) {
    _statusCode = status;
}

// Runs the callback first, so that what it sends goes ahead of the waiting messages. Those are
// moved out of _sendQueue before the loop, because Send may add to that queue again if the
// connection is lost meanwhile.
void Client::OnOpened() {
    _logger->Info("on open");
    if (_config.startPingThread) _logger->Info(SafeFormat("latency: {0}", _webSocket->Latency().count()));
    if (const Callback onOpen = std::exchange(_onOpenOnce, nullptr)) onOpen();
    // The callback may have closed the connection, which empties the queue.
    for (Message& message : std::exchange(_sendQueue, {})) Send(std::move(message));
}

void Client::OnClosed(std::uint16_t code, const std::string& message) {
    // The shared pointer keeps the client alive until the action has run, and the message is
    // copied because the action may run after this call has returned.
    _received->AddAction([self = shared_from_this(), code, message] { self->HandleClosed(code, message); });
}

void Client::OnError(const std::string& reason) {
    _received->AddAction([self = shared_from_this(), reason] { self->HandleError(reason); });
}

// Returns true if the message was passed to the transport or kept for later, so true doesn't mean
// that it has arrived. A closed client refuses messages instead of queueing them.
bool Client::Send(Message message) {
    const std::string_view kind = message.isText ? "string" : "binary";
    if (_isClosed) {
        _logger->Warning("cannot send message, socket is closed");
        return false;
    }
    if (message.data.empty()) {
        _logger->Warning(SafeFormat("empty {0} message", kind));
        return false;
    }
    if (!IsConnected()) {
        _logger->Info(SafeFormat("client is not connected, will send message later, current state: {0}",
                                 _webSocket ? GetName(_webSocket->State()) : ""));
        _sendQueue.push_back(std::move(message));
        return true;
    }
    _logger->Info(
        SafeFormat("sending {0} message to {1}: {2}", kind, _address.ToString(), MaskSecrets(message.data)));
    if (message.isText) {
        _webSocket->SendText(std::move(message.data));
    } else {
        _webSocket->SendBinary(std::move(message.data));
    }
    return true;
}

platform::WebSocketReader Client::MakeReader() const {
    // Captures shared pointers and copies instead of the client, so that frames can still be
    // parsed after the client is gone.
    return [received = _received, reader = _reader, logger = _logger, separator = _separator, id = _id](
               const platform::WebSocketData& data, bool isText) {
        FrameQueue::Work read = [data, isText, reader, logger, separator] {
            // Binary frames are treated as UTF-8 text too. A damaged frame isn't dropped: the
            // reader gets what is left after the cleaning. It also gets the text unmasked, as
            // masking is only for the log.
            const std::string text = StringValidator::GetUTF8OnlyString(*data);
            if (text != *data) logger->Warning("received data is damaged: not valid UTF-8");
            LogReceived(*logger, text, isText, data->size(), separator);
            return (*reader)(text);
        };
        // A frame of 4096 bytes still counts as small. One of 4097 goes to Add, with a name such
        // as "[WSC_1] message response parsing".
        if (data->size() <= LARGEST_SMALL_FRAME) return received->AddSmall(std::move(read));
        received->Add(std::move(read),
                      SafeFormat("[WSC_{0}] {1} response parsing", id, isText ? "message" : "binary"));
    };
}

void Client::HandleClosed(std::uint16_t code, const std::string& message) {
    if (_isClosed) return;
    _logger->Info(SafeFormat("on closed - code: {0} message: {1}", code, message));
    // Taken out before Forget, which clears all callbacks. It runs last because it may call
    // Connect, and Forget would then discard the new socket.
    const Callback onClose = std::move(_onCloseOnce);
    // Unlike Close, this leaves _isClosed false, so messages sent from now on wait for the next
    // Connect.
    Forget();
    if (onClose) onClose();
}

void Client::HandleError(const std::string& reason) {
    if (_isClosed) return;
    _logger->Info("on error - reason: " + reason);
    const Callback onError = std::move(_onErrorOnce);
    // An error closes the client for good: later calls of Send return false.
    Close();
    if (onError) onError();
}

// Drops what belongs to the current connection, including messages not yet sent. It doesn't touch
// _received, so work that is already queued there isn't cancelled.
void Client::Forget() {
    _webSocket.reset();
    _sendQueue.clear();
    _onOpenOnce = _onCloseOnce = _onErrorOnce = nullptr;
}

}  // namespace framework
