#include "server/GameServer.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <boost/locale/utf.hpp>
#include <deque>
#include <future>
#include <ranges>
#include <thread>
#include <utility>

#include "platform/websocket/MessageBuffer.h"
#include "server/Site.h"

namespace server {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::ip::tcp;

namespace {

/// Ends each update, because a frame may contain several.
constexpr std::string_view SEPARATOR("\0\n", 2);
constexpr std::size_t LEAST_DEFLATED = 256;
constexpr std::uint64_t LARGEST_BODY = 8 << 20;
constexpr std::size_t MOST_REQUESTS = 10'000;
/// The pause between the parts of a response, which lets the client merge one before it gets the next.
constexpr std::chrono::milliseconds MOMENT(10);
/// The longest that a client should need to read a frame, even on a busy machine. Until then, the frame
/// counts as being sent.
constexpr std::chrono::milliseconds READING_TIME(50);
/// Keys that `ResponseStyle::BriefLogin` leaves out of the response to a login, because clients can also
/// request them separately.
constexpr std::string_view REQUESTED_SEPARATELY[] = {
    "setup",      "guilds",       "gifts",       "chat", "guild_applications",
    "battle_log", "league_stats", "guilds_left", "pinfo"};

/// The nodes that `ResponseStyle::BriefUpdates` shortens, because clients keep each of their values until an
/// update changes it. In others, such as gifts and items, some missing values become 0, and a new season
/// begins without the previous one's chests.
constexpr Path LASTING = {"player", "guilds", "pinfo", "battle_log"};

/// Makes network operations return errors instead of throwing them, because tests make this server lose
/// connections on purpose.
constexpr auto QUIETLY = asio::as_tuple(asio::use_awaitable);

bool IsUtf8(std::string_view text) {
    namespace utf = boost::locale::utf;
    for (auto at = text.begin(); at != text.end();)
        if (!utf::is_valid_codepoint(utf::utf_traits<char>::decode(at, text.end()))) return false;
    return true;
}

/// A WebSocket connection to a client. Sends frames in the order of the calls.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    explicit Connection(tcp::socket socket) : stream(std::move(socket)) {}

    void Send(std::string frame, bool isText, std::chrono::milliseconds pause = {}) {
        _frames.push_back({std::move(frame), isText, pause});
        if (_frames.size() == 1) Write();
    }
    bool IsSending() const {
        return !_frames.empty() || std::chrono::steady_clock::now() < _lastFrame + READING_TIME;
    }

    /// Ends the connection: with a closing handshake if `isPolite`, otherwise by closing the socket.
    void Close(bool isPolite = false) {
        beast::error_code ignored;
        if (!isPolite) return static_cast<void>(stream.next_layer().close(ignored));
        // An earlier closing handshake may still be waiting for a client that doesn't respond.
        if (std::exchange(_isClosing, true)) return;
        stream.async_close(websocket::close_code::going_away, [self = shared_from_this()](const auto&) {});
    }

    /// Records what the client knows, for `ResponseStyle::BriefUpdates`. Call this for each update that is
    /// sent, in the same order.
    void Remember(const Json& update) {
        Json lasting = Json::Object();
        Copy(update, LASTING, lasting);
        Merge(_known, lasting);
    }
    /// Call this when the client logs in, because it may have lost its data.
    void Forget() { _known = Json::Object(); }
    /// Returns the part of an update that the client doesn't know yet; null if it knows everything.
    Json UnknownPart(const Json& update) const { return ChangesOf(_known, update); }

    websocket::stream<tcp::socket> stream;
    std::int64_t player = 0;

private:
    struct Frame {
        std::string bytes;
        bool isText;
        /// How long to wait before sending this frame.
        std::chrono::milliseconds pause;
    };

    void Write() {
        if (const auto pause = std::exchange(_frames.front().pause, {}); pause.count() > 0) {
            _timer.expires_after(pause);
            return _timer.async_wait([self = shared_from_this()](const auto&) { self->Write(); });
        }
        stream.text(_frames.front().isText);
        stream.async_write(asio::buffer(_frames.front().bytes),
                           [self = shared_from_this()](const beast::error_code& error, std::size_t) {
                               self->_frames.pop_front();
                               self->_lastFrame = std::chrono::steady_clock::now();
                               if (error) return self->_frames.clear();
                               if (!self->_frames.empty()) self->Write();
                           });
    }

    std::deque<Frame> _frames;
    /// The data that the client knows, limited to the nodes in `LASTING`.
    Json _known = Json::Object();
    std::chrono::steady_clock::time_point _lastFrame;
    asio::steady_timer _timer{stream.get_executor()};
    bool _isClosing = false;
};

/// Instructions from a test, such as `ResponseOverride`. Each applies to some of the requests that it
/// matches.
template <typename Instruction>
class Instructions {
public:
    void Add(std::string task, Instruction instruction) {
        _instructions.emplace_back(std::move(task), std::move(instruction));
    }
    void Clear() { _instructions.clear(); }

    /// Returns the instruction for the current request, if any. `fits` tells whether a task or path matches.
    /// Call this once for each request, because instructions count them.
    template <typename Fits>
    std::optional<Instruction> Take(Fits fits) {
        std::optional<Instruction> taken;
        for (auto& [task, instruction] : _instructions) {
            if (!fits(task)) continue;
            if (instruction.from > 1) {
                --instruction.from;
            } else if (!taken) {
                taken = instruction;
                if (instruction.times != GameServer::ALWAYS) --instruction.times;
            }
        }
        std::erase_if(_instructions, [](const auto& instruction) { return instruction.second.times <= 0; });
        return taken;
    }

private:
    std::vector<std::pair<std::string, Instruction>> _instructions;
};

}  // namespace

class GameServer::Service {
public:
    explicit Service(Options options)
        : _acceptor(_context, tcp::endpoint(asio::ip::address_v4::loopback(), options.port)),
          _endpoint(_acceptor.local_endpoint()),
          _style(options.responseStyle),
          _world(WithAddress(std::move(options.world), Address())) {
        asio::co_spawn(_context, Accept(), asio::detached);
        asio::co_spawn(_context, KeepTime(), asio::detached);
        _thread = std::thread([this] { _context.run(); });
    }

    ~Service() {
        _context.stop();
        _thread.join();
    }

    std::string Address() const { return "127.0.0.1:" + std::to_string(_endpoint.port()); }
    std::uint16_t Port() const { return _endpoint.port(); }

    /// Runs `action` on the server's thread and returns its result.
    template <typename Action>
    auto Do(Action action) {
        std::packaged_task<decltype(action())()> task(std::move(action));
        auto result = task.get_future();
        asio::post(_context, [task = std::move(task)]() mutable { task(); });
        return result.get();
    }

    void OverrideResponse(const std::string& task, ResponseOverride response) {
        _overrides.Add(task, std::move(response));
    }
    void FailHttp(const std::string& path, HttpFault fault) { _faults.Add(path, fault); }
    void RespondNormally() {
        _overrides.Clear();
        _faults.Clear();
        _held.cancel();
    }
    void RefuseUpgrades(unsigned status) { _refusal = status; }

    void HangUp(bool isPolite) {
        for (const auto& connection : Connections()) connection->Close(isPolite);
    }

    void GoDown() {
        beast::error_code ignored;
        _acceptor.close(ignored);
        HangUp(false);
        for (const auto& socket : _sockets) {
            if (const auto open = socket.lock()) open->close(ignored);
        }
    }

    void FallSilent() {
        _isSilent = true;
        for (const auto& connection : Connections()) Swallow(connection->stream.next_layer());
        for (const auto& socket : _sockets) {
            if (const auto open = socket.lock()) Swallow(*open);
        }
    }

    void ComeBack() {
        _isSilent = false;
        _swallowed.clear();
        if (_acceptor.is_open()) return;
        _acceptor = tcp::acceptor(_context, _endpoint);
        asio::co_spawn(_context, Accept(), asio::detached);
    }

    void SendRaw(const std::string& frame, bool isText) {
        for (const auto& connection : Connections()) connection->Send(frame, isText);
    }

    ResponseStyle Style() const { return _style; }
    bool IsSending() {
        return std::ranges::any_of(Connections(), [](const auto& one) { return one->IsSending(); });
    }

    void With(const std::function<void(World&)>& action) {
        action(_world);
        SendPendingUpdates();
    }

    std::vector<Json> Requests() const { return {_requests.begin(), _requests.end()}; }
    void ForgetRequests() { _requests.clear(); }

private:
    using Frames = std::vector<std::string>;

    static World::Settings WithAddress(World::Settings settings, const std::string& address) {
        if (settings.http.empty()) settings.http = "http://" + address;
        return settings;
    }

    std::vector<std::shared_ptr<Connection>> Connections() {
        std::erase_if(_connections, [](const auto& connection) { return connection.expired(); });
        std::vector<std::shared_ptr<Connection>> connections;
        for (const auto& connection : _connections) connections.push_back(connection.lock());
        return connections;
    }

    /// Gives up the connection but keeps its socket open, so that the client doesn't notice.
    void Swallow(tcp::socket& socket) {
        if (socket.is_open()) _swallowed.emplace_back(_context, _endpoint.protocol(), socket.release());
    }

    asio::awaitable<void> Accept() {
        while (true) {
            auto [error, socket] = co_await _acceptor.async_accept(QUIETLY);
            if (error) co_return;
            if (_isSilent) {
                Swallow(socket);
                continue;
            }
            auto shared = std::make_shared<tcp::socket>(std::move(socket));
            std::erase_if(_sockets, [](const auto& known) { return known.expired(); });
            _sockets.push_back(shared);
            asio::co_spawn(_context, Serve(std::move(shared)), asio::detached);
        }
    }

    asio::awaitable<void> KeepTime() {
        asio::steady_timer timer(_context);
        while (true) {
            timer.expires_after(std::chrono::seconds(1));
            co_await timer.async_wait(QUIETLY);
            _world.CatchUp();
            SendPendingUpdates();
        }
    }

    /// Answers HTTP requests until the connection ends or the client asks for a WebSocket.
    asio::awaitable<void> Serve(std::shared_ptr<tcp::socket> socket) {
        beast::flat_buffer buffer;
        while (true) {
            http::request_parser<http::string_body> parser;
            parser.body_limit(LARGEST_BODY);
            auto [error, size] = co_await http::async_read(*socket, buffer, parser, QUIETLY);
            if (error) co_return;
            const HttpRequest request = parser.release();
            const bool isUpgrade = websocket::is_upgrade(request);
            // Refuse requests from web pages. Browsers let any page open a WebSocket or post a form to this
            // server, but they add an `Origin` header.
            const bool isPage = request.count(http::field::origin) > 0;
            if (const unsigned status = isPage ? 403 : isUpgrade ? _refusal : 0; status != 0) {
                HttpResponse refusal(http::int_to_status(status), request.version());
                refusal.prepare_payload();
                co_await http::async_write(*socket, refusal, QUIETLY);
                co_return;
            }
            if (isUpgrade) co_return co_await Talk(std::make_shared<Connection>(std::move(*socket)), request);
            if (!co_await Answer(*socket, request)) co_return;
        }
    }

    /// Returns false if the connection has to end.
    asio::awaitable<bool> Answer(tcp::socket& socket, const HttpRequest& request) {
        Record(Site::Describe(request));
        const HttpFault fault =
            _faults.Take([&](const std::string& path) { return request.target().starts_with(path); })
                .value_or(HttpFault{});
        if (fault.delay.count() > 0) {
            co_await asio::steady_timer(_context, fault.delay).async_wait(QUIETLY);
        }
        if (fault.isHeld) co_await _held.async_wait(QUIETLY);
        HttpResponse response = fault.status == 0
                                    ? _site.Answer(request)
                                    : HttpResponse(http::int_to_status(fault.status), request.version());
        SendPendingUpdates();
        response.keep_alive(request.keep_alive());
        response.prepare_payload();
        std::string& body = response.body();
        if (fault.isDamaged && !body.empty()) body[body.size() / 2] ^= 0x55;
        if (fault.isCutOff || fault.isStalling) {
            std::ostringstream whole;
            whole << response;
            const std::string half = whole.str().substr(0, whole.str().size() - (body.size() + 1) / 2);
            co_await asio::async_write(socket, asio::buffer(half), QUIETLY);
            char ignored = 0;
            // Wait until the client gives up.
            if (fault.isStalling) co_await socket.async_read_some(asio::buffer(&ignored, 1), QUIETLY);
            co_return false;
        }
        auto [failure, sent] = co_await http::async_write(socket, response, QUIETLY);
        co_return !failure && response.keep_alive();
    }

    asio::awaitable<void> Talk(std::shared_ptr<Connection> connection, HttpRequest upgrade) {
        auto& stream = connection->stream;
        websocket::permessage_deflate deflate;
        deflate.server_enable = true;
        deflate.msg_size_threshold = LEAST_DEFLATED;
        stream.set_option(deflate);
        auto [refused] = co_await stream.async_accept(upgrade, QUIETLY);
        if (refused) co_return;
        if (_isSilent) co_return Swallow(stream.next_layer());
        _connections.push_back(connection);
        platform::MessageBuffer buffer;
        while (true) {
            auto [error, size] = co_await stream.async_read(buffer, QUIETLY);
            if (error) break;
            const std::string text = beast::buffers_to_string(buffer.data());
            buffer.clear();
            Handle(connection, text);
        }
        Bind(*connection, nullptr);
    }

    void Handle(const std::shared_ptr<Connection>& connection, const std::string& text) {
        const auto refuse = [&](const char* why) {
            connection->Send(Written(Json::Object({{"error", why}})), true);
        };
        // Invalid text would be passed on in text frames, and every client that received it would disconnect.
        if (!IsUtf8(text)) return refuse("the request isn't valid UTF-8");
        Json request;
        try {
            request = Json::Parse(text, "request");
        } catch (const engine::DataError& problem) {
            return refuse(problem.what());
        }
        Record(request);
        if (const std::string token = Text(At(request, {"token"})); !token.empty()) {
            Bind(*connection, _world.FindPlayer(token));
        }
        const std::string task = Text(At(request, {"task"}));
        const ResponseOverride custom =
            _overrides.Take([&](const std::string& wanted) { return wanted.empty() || wanted == task; })
                .value_or(ResponseOverride{});
        if (custom.isHangingUp) connection->Close();
        if (custom.isHangingUp && !custom.isSilent) return;
        Json reply = Json::Object({{"error", custom.error}, {"req_id", At(request, {"req_id"})}});
        if (custom.error.empty()) reply = _world.Answer(request, connection->player);
        if (_style == ResponseStyle::BriefLogin && task == "logged/player/init")
            for (const std::string_view key : REQUESTED_SEPARATELY) reply.Remove(key);
        if (custom.isBare && !reply.Find("error"))
            reply = Json::Object({{"req_id", At(request, {"req_id"})}});
        Merge(reply, custom.more);
        if (task == "logged/player/init") connection->Forget();
        if (custom.isHeld) {
            _held.async_wait([this, connection, reply = std::move(reply)](const beast::error_code&) {
                Reply(connection, reply, std::chrono::milliseconds(0));
            });
        } else if (!custom.isSilent) {
            Reply(connection, std::move(reply), custom.delay);
        }
        SendPendingUpdates();
    }

    /// Divides a reply into frames, depending on this server's `ResponseStyle`. They are sent `MOMENT` apart.
    Frames InFrames(Json reply) const {
        const bool isApart = _style == ResponseStyle::DataFirst || _style == ResponseStyle::StatusFirst ||
                             _style == ResponseStyle::KeyByKey;
        if (!isApart || reply.Find("error")) return {Written(reply)};
        const std::string status = Written(Json::Object({{"req_id", At(reply, {"req_id"})}}));
        reply.Remove("req_id");
        if (_style == ResponseStyle::DataFirst) return {Written(reply), status};
        if (_style == ResponseStyle::StatusFirst) return {status, Written(reply)};
        if (reply.Find("levelup_rewards")) return {Written(reply) + status};
        std::string updates;
        for (const auto& [key, value] : reply.Members()) updates += Written(Json::Object({{key, value}}));
        return {updates + status};
    }

    void Reply(const std::shared_ptr<Connection>& connection, Json reply, std::chrono::milliseconds delay) {
        if (delay.count() > 0) {
            auto timer = std::make_shared<asio::steady_timer>(_context, delay);
            return timer->async_wait(
                [this, timer, connection, reply = std::move(reply)](const beast::error_code&) {
                    Reply(connection, reply, std::chrono::milliseconds(0));
                });
        }
        // Send the player's pending updates first, in the same frame.
        Player* player = _world.FindPlayer(connection->player);
        const std::string updates =
            player ? Written(std::exchange(player->pendingUpdates, {}), *connection) : "";
        if (_style == ResponseStyle::BriefUpdates) connection->Remember(reply);
        const Frames frames = InFrames(std::move(reply));
        connection->Send(updates + frames.front(), true);
        for (const std::string& frame : frames | std::views::drop(1)) connection->Send(frame, true, MOMENT);
    }

    void Record(Json request) {
        _requests.push_back(std::move(request));
        if (_requests.size() > MOST_REQUESTS) _requests.pop_front();
    }

    void Bind(Connection& connection, Player* player) {
        Player* before = _world.FindPlayer(connection.player);
        if (player == before) return;
        connection.player = player ? player->id : 0;
        if (player) ++player->connections;
        if (before && --before->connections == 0) _world.SetOnline(before->id, false);
    }

    static std::string Written(const Json& update) { return update.Write() + std::string(SEPARATOR); }

    /// Returns a frame with these updates, shortened if the style is `BriefUpdates`; empty if there is
    /// nothing to send.
    std::string Written(const std::vector<Json>& updates, Connection& connection) const {
        std::string frame;
        for (const Json& update : updates) {
            if (_style != ResponseStyle::BriefUpdates) {
                frame += Written(update);
                continue;
            }
            const Json unknown = connection.UnknownPart(update);
            if (unknown.IsNull()) continue;
            connection.Remember(unknown);
            frame += Written(unknown);
        }
        return frame;
    }

    void SendPendingUpdates() {
        for (auto& [id, player] : _world.Players()) {
            const std::vector<Json> updates = std::exchange(player.pendingUpdates, {});
            if (updates.empty()) continue;
            for (const auto& connection : Connections()) {
                if (connection->player != id) continue;
                if (std::string frame = Written(updates, *connection); !frame.empty())
                    connection->Send(std::move(frame), true);
            }
        }
    }

    asio::io_context _context{1};
    tcp::acceptor _acceptor;
    tcp::endpoint _endpoint;
    const ResponseStyle _style;
    World _world;
    Site _site{_world};
    std::vector<std::weak_ptr<Connection>> _connections;
    std::vector<std::weak_ptr<tcp::socket>> _sockets;
    bool _isSilent = false;
    std::vector<tcp::socket> _swallowed;
    Instructions<ResponseOverride> _overrides;
    Instructions<HttpFault> _faults;
    /// Held requests and responses wait for this timer. It never expires: `RespondNormally` cancels it.
    asio::steady_timer _held{_context, asio::steady_timer::time_point::max()};
    std::deque<Json> _requests;
    unsigned _refusal = 0;
    std::thread _thread;
};

GameServer::GameServer(Options options) : _service(std::make_unique<Service>(std::move(options))) {}
GameServer::GameServer() : GameServer(Options()) {}
GameServer::~GameServer() = default;

std::string GameServer::WebSocketUrl() const {
    return "ws://" + _service->Address() + "/";
}
std::string GameServer::HttpUrl() const {
    return "http://" + _service->Address() + "/";
}
std::uint16_t GameServer::Port() const {
    return _service->Port();
}

void GameServer::OverrideResponse(const std::string& task, ResponseOverride response) {
    _service->Do([&] { _service->OverrideResponse(task, std::move(response)); });
}

void GameServer::FailHttp(const std::string& path, HttpFault fault) {
    _service->Do([&] { _service->FailHttp(path, fault); });
}

void GameServer::RespondNormally() {
    _service->Do([&] { _service->RespondNormally(); });
}

void GameServer::RefuseUpgrades(unsigned status) {
    _service->Do([&] { _service->RefuseUpgrades(status); });
}

void GameServer::HangUp(bool isPolite) {
    _service->Do([&] { _service->HangUp(isPolite); });
}

void GameServer::GoDown() {
    _service->Do([&] { _service->GoDown(); });
}

void GameServer::FallSilent() {
    _service->Do([&] { _service->FallSilent(); });
}

void GameServer::ComeBack() {
    _service->Do([&] { _service->ComeBack(); });
}

void GameServer::SendRaw(const std::string& frame, bool isText) {
    _service->Do([&] { _service->SendRaw(frame, isText); });
}

std::vector<Json> GameServer::Requests() const {
    return _service->Do([&] { return _service->Requests(); });
}

std::vector<std::string> GameServer::Tasks() const {
    std::vector<std::string> tasks;
    for (const Json& request : Requests()) tasks.push_back(Text(At(request, {"task"})));
    return tasks;
}

void GameServer::ForgetRequests() {
    _service->Do([&] { _service->ForgetRequests(); });
}

bool GameServer::HasUnfinishedResponse() const {
    const ResponseStyle style = _service->Style();
    return (style == ResponseStyle::StatusFirst || style == ResponseStyle::DataFirst) &&
           _service->Do([&] { return _service->IsSending(); });
}

void GameServer::With(const std::function<void(World&)>& action) {
    _service->Do([&] { _service->With(action); });
}

}  // namespace server
