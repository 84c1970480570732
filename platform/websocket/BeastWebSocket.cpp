#include "platform/websocket/BeastWebSocket.h"

#include <openssl/ssl.h>

#include <atomic>
#include <boost/asio/as_tuple.hpp>
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/ssl/stream.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/bind_handler.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/field.hpp>
#include <boost/beast/websocket/rfc6455.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>
#include <tuple>
#include <utility>

#include "engine/core/Log.h"
#include "platform/websocket/MessageBuffer.h"
#include "platform/websocket/TransportLog.h"

namespace platform {
namespace {

namespace net = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using net::ip::tcp;
using Error = beast::error_code;
using Clock = std::chrono::steady_clock;

constexpr auto RESULT = net::as_tuple(net::use_awaitable);
/// In bytes after decompression, since a small compressed message can expand to any size.
constexpr std::size_t LARGEST_MESSAGE = 32u << 20;
constexpr std::size_t MAX_BYTES_HELD = 64u << 20;
constexpr std::chrono::milliseconds HELD_CHECK_INTERVAL{10};
constexpr std::chrono::seconds GOODBYE_TIMEOUT{5};

/// The thread that runs all WebSocket connections. Starts with the first connection and ends with the
/// program.
class NetworkThread {
public:
    static net::io_context& Context() {
        static NetworkThread thread;
        return thread._context;
    }

private:
    NetworkThread() {
        // Initialise OpenSSL before the thread is created: OpenSSL is then cleaned up only after the thread
        // has ended.
        OPENSSL_init_ssl(0, nullptr);
        _thread = std::thread([this] { Run(); });
    }
    ~NetworkThread() {
        _context.stop();
        _thread.join();
    }

    void Run() {
        const auto work = net::make_work_guard(_context);
        while (!_context.stopped()) {
            try {
                _context.run();
            } catch (...) {
                engine::log::Exception(std::current_exception(), "Network thread");
            }
        }
    }

    /// Never deleted: the destructor would wait for host names that are still being looked up, and delay
    /// quitting.
    net::io_context& _context = *new net::io_context(1);
    std::thread _thread;
};

/// A plain or encrypted connection. With one type for both, the WebSocket code is compiled only once.
class ByteStream {
public:
    using executor_type = beast::tcp_stream::executor_type;

    ByteStream(net::io_context& context, net::ssl::context* encryption) : _tcp(context) {
        if (encryption) _tls.emplace(_tcp, *encryption);
    }

    executor_type get_executor() { return _tcp.get_executor(); }
    beast::tcp_stream& next_layer() { return _tcp; }
    const beast::tcp_stream& next_layer() const { return _tcp; }
    net::ssl::stream<beast::tcp_stream&>& Tls() { return *_tls; }

    template <class Buffers, class Handler>
    void async_read_some(const Buffers& buffers, Handler&& handler) {
        if (_tls) return _tls->async_read_some(buffers, std::forward<Handler>(handler));
        _tcp.async_read_some(buffers, std::forward<Handler>(handler));
    }
    template <class Buffers, class Handler>
    void async_write_some(const Buffers& buffers, Handler&& handler) {
        if (_tls) return _tls->async_write_some(buffers, std::forward<Handler>(handler));
        _tcp.async_write_some(buffers, std::forward<Handler>(handler));
    }

    /// Closes the connection at once: neither side has anything left to send, and waiting for the server to
    /// close its side could take as long as the server likes.
    template <class Handler>
    friend void async_teardown(beast::role_type, ByteStream& stream, Handler&& handler) {
        stream._tcp.close();
        net::post(stream.get_executor(), beast::bind_front_handler(std::forward<Handler>(handler), Error()));
    }

private:
    beast::tcp_stream _tcp;
    std::optional<net::ssl::stream<beast::tcp_stream&>> _tls;
};

std::unique_ptr<net::ssl::context> MakeEncryption() {
    auto encryption = std::make_unique<net::ssl::context>(net::ssl::context::tls_client);
    SSL_CTX_set_min_proto_version(encryption->native_handle(), TLS1_2_VERSION);
    encryption->set_default_verify_paths();
    encryption->set_verify_mode(net::ssl::verify_peer);
    return encryption;
}

}  // namespace

/// Runs on the network thread, except where noted. The listener is notified on the main thread.
class BeastWebSocket::Connection : public std::enable_shared_from_this<Connection> {
public:
    Connection(WebSocketConfig config, std::weak_ptr<IWebSocketListener> listener, WebSocketReader reader,
               PostToMainThread post)
        : _config(std::move(config)),
          _reader(std::move(reader)),
          _post(std::move(post)),
          _listener(std::move(listener)),
          _context(NetworkThread::Context()),
          _deadline(_context),
          _resolver(_context) {}

    // Call these functions on the main thread.
    void Open();
    void Send(std::string data, bool isText);
    void Close();
    /// Closes the connection without notifying the listener.
    void Abandon();
    WebSocketState State() const { return _state; }
    std::chrono::milliseconds Latency() const {
        return std::chrono::duration_cast<std::chrono::milliseconds>(_latency.load());
    }
    std::chrono::milliseconds Silence() const {
        if (!_config.sendPings || _state != WebSocketState::Open) return {};
        return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - _lastHeard.load());
    }

private:
    struct Outgoing {
        std::string data;
        bool isText = false;
        bool isGoodbye = false;
    };
    using Event = std::function<void(IWebSocketListener&)>;

    net::awaitable<void> Run();
    /// The returned strings describe what went wrong; they are empty if everything worked.
    net::awaitable<std::string> Connect();
    net::awaitable<std::string> TryToConnect();
    /// Connects to the first endpoint that responds.
    net::awaitable<Error> Reach(const tcp::resolver::results_type& endpoints);
    net::awaitable<std::string> Upgrade();
    net::awaitable<void> Read();
    net::awaitable<Error> ReadMessage(std::string& data);
    net::awaitable<void> Ping();
    net::awaitable<void> Write();
    net::awaitable<void> Pause(std::chrono::milliseconds time);

    void Enqueue(Outgoing outgoing);
    /// Makes the connection fail with `problem` after this time. Replaces the previous deadline.
    void SetDeadline(std::chrono::milliseconds time, const char* problem);
    void Finish();
    void Fail(std::string reason);
    /// Ends the connection and reports `event` to the listener. Only the first call has an effect.
    void End(Event event);
    WebSocketData Hold(std::string data);
    void HandOver(const WebSocketData& data, bool isText);

    void Tell(WebSocketState state, Event event);
    void Log(LogLevel level, std::string message);
    void Post(std::function<void()> action);

    const WebSocketConfig _config;
    /// `_reader` and `_post` are cleared when the main thread releases the connection, since the objects that
    /// they use may then be destroyed.
    WebSocketReader _reader;
    PostToMainThread _post;
    std::mutex _ownerSync;
    /// `_listener` and `_state` are used only on the main thread.
    std::weak_ptr<IWebSocketListener> _listener;
    WebSocketState _state = WebSocketState::Connecting;

    net::io_context& _context;
    net::steady_timer _deadline;
    tcp::resolver _resolver;
    std::unique_ptr<net::ssl::context> _encryption;
    std::optional<websocket::stream<ByteStream>> _socket;
    MessageBuffer _unpacked;
    std::deque<Outgoing> _outgoing;
    bool _isWriting = false;
    /// Whether the server has accepted or refused the connection request.
    bool _isAnswered = false;
    bool _isOpen = false;
    bool _isOver = false;
    std::atomic<Clock::time_point> _lastHeard;
    Clock::time_point _pingSent;
    std::atomic<Clock::duration> _latency{Clock::duration::zero()};
    /// The size of all received messages that are still in use. Shared with the messages, which may outlive
    /// the connection.
    const std::shared_ptr<std::atomic<std::size_t>> _bytesHeld =
        std::make_shared<std::atomic<std::size_t>>(0);
};

void BeastWebSocket::Connection::Open() {
    net::co_spawn(
        _context, [self = shared_from_this()] { return self->Run(); }, net::detached);
}

void BeastWebSocket::Connection::Send(std::string data, bool isText) {
    if (_state != WebSocketState::Open) return;
    net::post(_context, [self = shared_from_this(), data = std::move(data), isText]() mutable {
        self->Enqueue({.data = std::move(data), .isText = isText});
    });
}

void BeastWebSocket::Connection::Close() {
    if (_state >= WebSocketState::Closing) return;
    _state = WebSocketState::Closing;
    net::post(_context, [self = shared_from_this()] {
        if (!self->_isOpen) return self->Finish();
        self->SetDeadline(GOODBYE_TIMEOUT, "the server did not close the connection");
        self->Enqueue({.isGoodbye = true});
    });
}

void BeastWebSocket::Connection::Abandon() {
    _listener.reset();
    {
        const std::lock_guard lock(_ownerSync);
        _reader = nullptr;
        _post = nullptr;
    }
    Close();
}

net::awaitable<void> BeastWebSocket::Connection::Run() {
    try {
        if (const std::string problem = co_await Connect(); !problem.empty()) co_return Fail(problem);
        co_await Read();
    } catch (const std::exception& e) {
        Fail(e.what());
    }
}

net::awaitable<std::string> BeastWebSocket::Connection::Connect() {
    SetDeadline(_config.timeout, "the server took too long to respond");
    for (int retriesLeft = _config.maxRetries;; --retriesLeft) {
        std::string problem = co_await TryToConnect();
        if (_isOver) co_return "closed while connecting";
        if (problem.empty()) break;
        if (_isAnswered || retriesLeft <= 0) co_return problem;
        Log(LogLevel::Warning, "trying again: " + problem);
    }
    _deadline.expires_at(Clock::time_point::max());
    _isOpen = true;
    _lastHeard = Clock::now();
    Tell(WebSocketState::Open, [](IWebSocketListener& listener) { listener.OnOpened(); });
    co_return "";
}

net::awaitable<std::string> BeastWebSocket::Connection::TryToConnect() {
    const WebSocketAddress& address = _config.address;
    const auto [lookupError, endpoints] =
        co_await _resolver.async_resolve(address.host, address.port, RESULT);
    // The lookup can't be interrupted, so the connection may have been closed meanwhile.
    if (_isOver) co_return "closed while connecting";
    if (lookupError) co_return "server not found: " + lookupError.message();

    if (address.isSecure && !_encryption) _encryption = MakeEncryption();
    _socket.emplace(_context, _encryption.get());
    ByteStream& stream = _socket->next_layer();
    if (const Error error = co_await Reach(endpoints)) co_return "no connection: " + error.message();
    stream.next_layer().socket().set_option(tcp::no_delay(true));
    stream.next_layer().expires_after(_config.connectTimeout);

    if (address.isSecure) {
        SSL_set_tlsext_host_name(stream.Tls().native_handle(), address.host.c_str());
        stream.Tls().set_verify_callback(net::ssl::host_name_verification(address.host));
        if (const auto [error] = co_await stream.Tls().async_handshake(net::ssl::stream_base::client, RESULT);
            error)
            co_return "no secure connection: " + error.message();
    }
    stream.next_layer().expires_never();
    co_return co_await Upgrade();
}

net::awaitable<Error> BeastWebSocket::Connection::Reach(const tcp::resolver::results_type& endpoints) {
    beast::tcp_stream& stream = _socket->next_layer().next_layer();
    // Limit the time for each address: a phone may get addresses of a kind that its network doesn't support,
    // such as IPv6.
    const auto share = _config.connectTimeout / static_cast<int>(endpoints.size());
    Error error;
    for (const auto& endpoint : endpoints) {
        stream.close();
        stream.expires_after(share);
        std::tie(error) = co_await stream.async_connect(endpoint.endpoint(), RESULT);
        if (!error || _isOver) break;
    }
    co_return error;
}

net::awaitable<std::string> BeastWebSocket::Connection::Upgrade() {
    websocket::permessage_deflate deflate;
    deflate.client_enable = true;
    deflate.compLevel = _config.compressionLevel;
    deflate.msg_size_threshold = _config.minLengthToCompress;
    _socket->set_option(deflate);
    // Turn off the library's own timeouts: `_deadline` covers both the handshake and the closing.
    _socket->set_option(websocket::stream_base::timeout{websocket::stream_base::none(),
                                                        websocket::stream_base::none(), false});
    _socket->set_option(websocket::stream_base::decorator([](websocket::request_type& request) {
        request.set(beast::http::field::cache_control, "no-cache");
    }));
    _socket->read_message_max(LARGEST_MESSAGE);
    _socket->auto_fragment(false);

    websocket::response_type response;
    const auto [error] = co_await _socket->async_handshake(response, _config.address.HostAndPort(),
                                                           _config.address.target, RESULT);
    _isAnswered = !error || error == websocket::error::upgrade_declined;
    if (_isAnswered) {
        const int status = static_cast<int>(response.result_int());
        Tell(WebSocketState::Connecting,
             [status](IWebSocketListener& listener) { listener.OnResponse(status); });
        if (error) co_return "the server refused the connection with status " + std::to_string(status);
    }
    co_return error ? "WebSocket handshake failed: " + error.message() : "";
}

net::awaitable<void> BeastWebSocket::Connection::Read() {
    _socket->control_callback([this](websocket::frame_type type, beast::string_view) {
        _lastHeard = Clock::now();
        if (type == websocket::frame_type::pong) _latency = _lastHeard.load() - _pingSent;
    });
    if (_config.sendPings) {
        net::co_spawn(
            _context, [self = shared_from_this()] { return self->Ping(); }, net::detached);
    }
    while (true) {
        std::string data;
        const Error error = co_await ReadMessage(data);
        if (error == websocket::error::closed) co_return Finish();
        if (error) co_return Fail("connection lost: " + error.message());
        HandOver(Hold(std::move(data)), _socket->got_text());
        while (*_bytesHeld > MAX_BYTES_HELD && !_isOver) {
            co_await Pause(HELD_CHECK_INTERVAL);
            // The client has stopped reading, so this doesn't count as silence of the server.
            _lastHeard = Clock::now();
        }
    }
}

net::awaitable<Error> BeastWebSocket::Connection::ReadMessage(std::string& data) {
    do {
        const auto [error, size] = co_await _socket->async_read_some(_unpacked, 0, RESULT);
        if (error) co_return error;
        data.append(static_cast<const char*>(_unpacked.data().data()), size);
        _unpacked.consume(size);
        // Each part of a long message on a slow connection shows that the server isn't silent.
        _lastHeard = Clock::now();
    } while (!_socket->is_message_done());
    co_return Error();
}

net::awaitable<void> BeastWebSocket::Connection::Ping() {
    while (true) {
        co_await Pause(_config.pingInterval);
        if (_isOver) co_return;
        if (Clock::now() - _lastHeard.load() > _config.closeAfterSilence)
            co_return Fail("the server has been silent for too long");
        _pingSent = Clock::now();
        co_await _socket->async_ping({}, RESULT);
    }
}

net::awaitable<void> BeastWebSocket::Connection::Write() {
    while (!_outgoing.empty() && !_isOver) {
        const Outgoing next = std::move(_outgoing.front());
        _outgoing.pop_front();
        // Ignore errors: `Read` notices them, too.
        if (next.isGoodbye) {
            co_await _socket->async_close(websocket::close_code::normal, RESULT);
        } else {
            _socket->text(next.isText);
            co_await _socket->async_write(net::buffer(next.data), RESULT);
        }
    }
    _isWriting = false;
}

net::awaitable<void> BeastWebSocket::Connection::Pause(std::chrono::milliseconds time) {
    net::steady_timer timer(_context, time);
    co_await timer.async_wait(RESULT);
}

void BeastWebSocket::Connection::Enqueue(Outgoing outgoing) {
    _outgoing.push_back(std::move(outgoing));
    if (std::exchange(_isWriting, true)) return;
    net::co_spawn(
        _context, [self = shared_from_this()] { return self->Write(); }, net::detached);
}

void BeastWebSocket::Connection::SetDeadline(std::chrono::milliseconds time, const char* problem) {
    _deadline.expires_after(time);
    _deadline.async_wait([self = shared_from_this(), problem](Error) {
        // The deadline may have been moved after this call was queued.
        if (self->_deadline.expiry() <= Clock::now()) self->Fail(problem);
    });
}

void BeastWebSocket::Connection::Finish() {
    const websocket::close_reason reason = _isOpen ? _socket->reason() : websocket::close_reason();
    End([code = reason.code, message = std::string(reason.reason.c_str())](IWebSocketListener& listener) {
        listener.OnClosed(code, message);
    });
}

void BeastWebSocket::Connection::Fail(std::string reason) {
    End([reason = std::move(reason)](IWebSocketListener& listener) { listener.OnError(reason); });
}

void BeastWebSocket::Connection::End(Event event) {
    if (std::exchange(_isOver, true)) return;
    Tell(WebSocketState::Closed, std::move(event));
    _deadline.expires_at(Clock::time_point::max());
    _resolver.cancel();
    if (_socket) _socket->next_layer().next_layer().close();
}

WebSocketData BeastWebSocket::Connection::Hold(std::string data) {
    const std::size_t size = data.size();
    *_bytesHeld += size;
    return {new std::string(std::move(data)), [held = _bytesHeld, size](const std::string* text) {
                delete text;
                *held -= size;
            }};
}

void BeastWebSocket::Connection::HandOver(const WebSocketData& data, bool isText) {
    const std::lock_guard lock(_ownerSync);
    if (_reader) _reader(data, isText);
}

void BeastWebSocket::Connection::Tell(WebSocketState state, Event event) {
    Post([self = shared_from_this(), state, event = std::move(event)] {
        // Ignore outdated events, such as `OnOpened` after the main thread has already closed the connection.
        if (state < self->_state) return;
        self->_state = state;
        if (const auto listener = self->_listener.lock()) event(*listener);
    });
}

void BeastWebSocket::Connection::Log(LogLevel level, std::string message) {
    Post([level, message = std::move(message)] { TransportLog::Write(level, "WebSocket", message); });
}

void BeastWebSocket::Connection::Post(std::function<void()> action) {
    const std::lock_guard lock(_ownerSync);
    if (_post) _post(std::move(action));
}

BeastWebSocket::BeastWebSocket(WebSocketConfig config, std::weak_ptr<IWebSocketListener> listener,
                               WebSocketReader reader, PostToMainThread post)
    : _connection(std::make_shared<Connection>(std::move(config), std::move(listener), std::move(reader),
                                               std::move(post))) {}

BeastWebSocket::~BeastWebSocket() {
    _connection->Abandon();
}

void BeastWebSocket::Open() {
    _connection->Open();
}

void BeastWebSocket::Close() {
    _connection->Close();
}

void BeastWebSocket::SendText(std::string text) {
    _connection->Send(std::move(text), true);
}

void BeastWebSocket::SendBinary(std::string data) {
    _connection->Send(std::move(data), false);
}

WebSocketState BeastWebSocket::State() const {
    return _connection->State();
}

std::chrono::milliseconds BeastWebSocket::Latency() const {
    return _connection->Latency();
}

std::chrono::milliseconds BeastWebSocket::Silence() const {
    return _connection->Silence();
}

}  // namespace platform
