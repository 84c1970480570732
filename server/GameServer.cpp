#include "server/GameServer.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <deque>
#include <future>
#include <thread>

#include "engine/core/Files.h"

namespace server {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::ip::tcp;
using HttpRequest = http::request<http::string_body>;
using HttpResponse = http::response<http::string_body>;

namespace {

/// Ends each update; a frame may hold several.
constexpr std::string_view SEPARATOR("\0\n", 2);
constexpr std::size_t LEAST_DEFLATED = 256;
constexpr std::uint64_t LARGEST_BODY = 8 << 20;
constexpr std::size_t MOST_REQUESTS = 10'000;

/// Gives errors back, because lost connections are what this server is for.
constexpr auto QUIETLY = asio::as_tuple(asio::use_awaitable);

/// One client. Frames leave in the order in which they were sent.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    explicit Connection(tcp::socket socket) : stream(std::move(socket)) {}

    void Send(std::string frame, bool isText) {
        _frames.push_back({std::move(frame), isText});
        if (_frames.size() == 1) Write();
    }

    /// Politely with a closing handshake, else by letting go of the line.
    void Close(bool isPolite = false) {
        beast::error_code ignored;
        if (!isPolite) return static_cast<void>(stream.next_layer().close(ignored));
        stream.async_close(websocket::close_code::going_away, [self = shared_from_this()](const auto&) {});
    }

    websocket::stream<tcp::socket> stream;
    std::int64_t player = 0;

private:
    struct Frame {
        std::string bytes;
        bool isText;
    };

    void Write() {
        stream.text(_frames.front().isText);
        stream.async_write(asio::buffer(_frames.front().bytes),
                           [self = shared_from_this()](const beast::error_code& error, std::size_t) {
                               self->_frames.pop_front();
                               if (error) return self->_frames.clear();
                               if (!self->_frames.empty()) self->Write();
                           });
    }

    std::deque<Frame> _frames;
};

/// The value of a field of a multipart form.
std::string FormField(const HttpRequest& request, const std::string& name) {
    const std::string& body = request.body();
    const std::size_t header = body.find("name=\"" + name + "\"");
    const std::size_t begin = body.find("\r\n\r\n", header);
    if (header == std::string::npos || begin == std::string::npos) return {};
    const std::string boundary = "\r\n" + body.substr(0, body.find("\r\n"));
    return body.substr(begin + 4, body.find(boundary, begin + 4) - begin - 4);
}

}  // namespace

class GameServer::Service {
public:
    explicit Service(Options options)
        : _acceptor(_context, tcp::endpoint(asio::ip::address_v4::loopback(), options.port)),
          _endpoint(_acceptor.local_endpoint()),
          _pace(options.pace),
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

    /// Runs this on the server's thread and waits for it.
    template <typename Action>
    auto Do(Action action) {
        std::packaged_task<decltype(action())()> task(std::move(action));
        auto result = task.get_future();
        asio::post(_context, [task = std::move(task)]() mutable { task(); });
        return result.get();
    }

    void React(const std::string& task, Reaction reaction) {
        _reactions.emplace_back(task, std::move(reaction));
    }
    void RefuseUpgrades(unsigned status) { _refusal = status; }

    void HangUp(bool isPolite) {
        for (const auto& connection : Connections()) connection->Close(isPolite);
    }

    void GoDown() {
        beast::error_code ignored;
        _acceptor.close(ignored);
        HangUp(false);
    }

    void ComeBack() {
        if (_acceptor.is_open()) return;
        _acceptor = tcp::acceptor(_context, _endpoint);
        asio::co_spawn(_context, Accept(), asio::detached);
    }

    void SendRaw(const std::string& frame, bool isText) {
        for (const auto& connection : Connections()) connection->Send(frame, isText);
    }

    void With(const std::function<void(World&)>& action) {
        action(_world);
        DeliverNews();
    }

    std::vector<Json> Requests() const { return {_requests.begin(), _requests.end()}; }
    void ForgetRequests() { _requests.clear(); }

private:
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

    asio::awaitable<void> Accept() {
        while (true) {
            auto [error, socket] = co_await _acceptor.async_accept(QUIETLY);
            if (error) co_return;
            asio::co_spawn(_context, Serve(std::move(socket)), asio::detached);
        }
    }

    asio::awaitable<void> KeepTime() {
        asio::steady_timer timer(_context);
        while (true) {
            timer.expires_after(_pace.count() > 0 ? _pace : std::chrono::seconds(1));
            co_await timer.async_wait(QUIETLY);
            _world.Pass(_pace.count() > 0 ? 1 : 0);
            DeliverNews();
        }
    }

    /// HTTP, until a client asks for a WebSocket.
    asio::awaitable<void> Serve(tcp::socket socket) {
        beast::flat_buffer buffer;
        while (true) {
            http::request_parser<http::string_body> parser;
            parser.body_limit(LARGEST_BODY);
            auto [error, size] = co_await http::async_read(socket, buffer, parser, QUIETLY);
            if (error) co_return;
            HttpRequest request = parser.release();
            const bool isUpgrade = websocket::is_upgrade(request);
            if (isUpgrade && _refusal == 0) {
                auto connection = std::make_shared<Connection>(std::move(socket));
                co_return co_await Talk(std::move(connection), std::move(request));
            }
            HttpResponse response =
                isUpgrade ? HttpResponse(http::int_to_status(_refusal), request.version()) : Answer(request);
            response.keep_alive(request.keep_alive() && !isUpgrade);
            response.prepare_payload();
            auto [failure, sent] = co_await http::async_write(socket, response, QUIETLY);
            if (failure || !response.keep_alive()) co_return;
        }
    }

    HttpResponse Answer(const HttpRequest& request) {
        const std::string method(request.method_string());
        const std::string path(request.target().substr(0, request.target().find('?')));
        Record(Json::Object({{"task", method + " " + path}, {"body", request.body()}}));
        HttpResponse response(http::status::ok, request.version());
        const std::string name = path.substr(path.rfind('/') + 1);
        if (path.starts_with("/assets/")) {
            if (const auto file = _world.FindFile(name)) {
                response.body() = engine::ReadFile(*file).value_or("");
                return response;
            }
        } else if (path.starts_with("/avatars/")) {
            if (const auto picture = _avatars.find(Number(Json(name))); picture != _avatars.end()) {
                response.body() = picture->second;
                return response;
            }
        } else if (path == "/api/uploadavatar/") {
            if (Player* player = _world.FindPlayer(FormField(request, "token"))) {
                _avatars[player->id] = FormField(request, "file");
                _world.Change(*player, Nested({"player", "av"}, _world.Now()));
                _world.ShowMember(*player);
                return response;
            }
            response.result(http::status::forbidden);
            return response;
        } else if (path == "/unity/logerror/" || path == "/unity/createjira/") {
            return response;
        }
        response.result(http::status::not_found);
        return response;
    }

    asio::awaitable<void> Talk(std::shared_ptr<Connection> connection, HttpRequest upgrade) {
        auto& stream = connection->stream;
        websocket::permessage_deflate deflate;
        deflate.server_enable = true;
        deflate.msg_size_threshold = LEAST_DEFLATED;
        stream.set_option(deflate);
        auto [refused] = co_await stream.async_accept(upgrade, QUIETLY);
        if (refused) co_return;
        _connections.push_back(connection);
        while (true) {
            beast::flat_buffer buffer;
            auto [error, size] = co_await stream.async_read(buffer, QUIETLY);
            if (error) break;
            const std::string text = beast::buffers_to_string(buffer.data());
            Handle(connection, text);
        }
        Bind(*connection, nullptr);
    }

    void Handle(const std::shared_ptr<Connection>& connection, const std::string& text) {
        Json request;
        try {
            request = Json::Parse(text, "request");
        } catch (const engine::DataError& problem) {
            return connection->Send(Written(Json::Object({{"error", problem.what()}})), true);
        }
        Record(request);
        if (const std::string token = Text(At(request, {"token"})); !token.empty()) {
            Bind(*connection, _world.FindPlayer(token));
        }
        const Reaction reaction = TakeReaction(Text(At(request, {"task"})));
        if (reaction.isHangingUp) return connection->Close();
        Json reply = Json::Object({{"error", reaction.error}, {"req_id", At(request, {"req_id"})}});
        if (reaction.error.empty()) reply = _world.Answer(request);
        Merge(reply, reaction.more);
        if (!reaction.isSilent) Reply(connection, Written(reply), reaction.delay);
        DeliverNews();
    }

    void Reply(const std::shared_ptr<Connection>& connection, std::string frame,
               std::chrono::milliseconds delay) {
        if (delay.count() > 0) {
            auto timer = std::make_shared<asio::steady_timer>(_context, delay);
            return timer->async_wait([this, timer, connection, frame](const beast::error_code&) {
                Reply(connection, frame, std::chrono::milliseconds(0));
            });
        }
        // What others did in the meantime goes ahead in the same frame.
        Player* player = _world.FindPlayer(connection->player);
        connection->Send((player ? TakeNews(*player) : "") + frame, true);
    }

    void Record(Json request) {
        _requests.push_back(std::move(request));
        if (_requests.size() > MOST_REQUESTS) _requests.pop_front();
    }

    void Bind(Connection& connection, Player* player) {
        if (Player* before = _world.FindPlayer(connection.player)) --before->connections;
        connection.player = player ? player->id : 0;
        if (player) ++player->connections;
    }

    Reaction TakeReaction(const std::string& task) {
        const auto found = std::ranges::find_if(_reactions, [&](const auto& reaction) {
            return reaction.first.empty() || reaction.first == task;
        });
        if (found == _reactions.end()) return {};
        Reaction reaction = found->second;
        if (--found->second.times <= 0) _reactions.erase(found);
        return reaction;
    }

    static std::string Written(const Json& update) { return update.Write() + std::string(SEPARATOR); }

    static std::string TakeNews(Player& player) {
        std::string frame;
        for (const Json& update : player.news) frame += Written(update);
        player.news.clear();
        return frame;
    }

    void DeliverNews() {
        for (auto& [id, player] : _world.Players()) {
            const std::string frame = TakeNews(player);
            if (frame.empty()) continue;
            for (const auto& connection : Connections()) {
                if (connection->player == id) connection->Send(frame, true);
            }
        }
    }

    asio::io_context _context{1};
    tcp::acceptor _acceptor;
    tcp::endpoint _endpoint;
    std::chrono::milliseconds _pace;
    World _world;
    std::vector<std::weak_ptr<Connection>> _connections;
    std::vector<std::pair<std::string, Reaction>> _reactions;
    std::deque<Json> _requests;
    std::map<std::int64_t, std::string> _avatars;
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

void GameServer::React(const std::string& task, Reaction reaction) {
    _service->Do([&] { _service->React(task, std::move(reaction)); });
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

void GameServer::With(const std::function<void(World&)>& action) {
    _service->Do([&] { _service->With(action); });
}

}  // namespace server
