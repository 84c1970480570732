#include <gtest/gtest.h>

#include <boost/asio.hpp>
#include <boost/beast.hpp>

#include "server/GameServer.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
using server::At;
using server::GameServer;
using server::Json;
using server::Number;

namespace {

/// Speaks the protocol without the game's own client.
class Caller {
public:
    explicit Caller(const GameServer& server) {
        beast::websocket::permessage_deflate deflate;
        deflate.client_enable = true;
        _stream.set_option(deflate);
        _stream.next_layer().connect({asio::ip::address_v4::loopback(), server.Port()});
        beast::error_code error;
        beast::websocket::response_type response;
        _stream.handshake(response, "127.0.0.1", "/", error);
        status = response.result_int();
    }

    void Send(Json request, const std::string& task) {
        request.Set("task", task);
        _stream.binary(true);
        _stream.write(asio::buffer(request.Write()));
    }

    /// The updates of the next frame.
    std::vector<Json> Receive() {
        beast::flat_buffer buffer;
        _stream.read(buffer);
        const std::string frame = beast::buffers_to_string(buffer.data());
        std::vector<Json> updates;
        std::size_t from = 0;
        for (std::size_t end = 0; (end = frame.find(std::string("\0\n", 2), from)) != std::string::npos;
             from = end + 2) {
            updates.push_back(Json::Parse(frame.substr(from, end - from)));
        }
        return updates;
    }

    Json Ask(const Json& request, const std::string& task) {
        Send(request, task);
        return Receive().back();
    }

    unsigned status = 0;

private:
    asio::io_context _context;
    beast::websocket::stream<asio::ip::tcp::socket> _stream{_context};
};

Json Signed(const Json& login, Json request = Json::Object()) {
    request.Set("token", At(login, {"login", "token"}));
    return request;
}

TEST(GameServerTest, PlayersHearOfEachOther) {
    GameServer server;
    Caller first(server);
    Caller second(server);
    const Json ann = first.Ask(Json::Object(), "unlogged/createplayer");
    const Json bob = second.Ask(Json::Object(), "unlogged/createplayer");
    EXPECT_NE(At(ann, {"login", "token"}), At(bob, {"login", "token"}));
    for (auto [caller, login] : {std::pair(&first, &ann), {&second, &bob}}) {
        caller->Ask(Signed(*login, Json::Object({{"guild_id", 11}, {"invitation_id", 1}})),
                    "logged/guild/join");
        EXPECT_FALSE(
            At(caller->Ask(Signed(*login), "logged/player/init"), {"guilds", "11", "members"}).IsNull());
    }
    // Bob came later than Ann, who has heard of it.
    EXPECT_FALSE(At(first.Receive().at(0), {"guilds", "11"}).IsNull());

    second.Ask(Signed(bob, Json::Object({{"msg", "Hello"}})), "logged/guild/addchat");
    Json heard;
    while (At(heard, {"chat"}).IsNull()) heard = first.Receive().back();
    EXPECT_EQ(Number(At(At(heard, {"chat"}).Members().at(0).value, {"p"})), Number(At(bob, {"login", "id"})));
}

TEST(GameServerTest, DoesWhatATestAsksFor) {
    GameServer server({.world = {.seed = 5, .now = 1'800'000'000}});
    server.RefuseUpgrades(502);
    EXPECT_EQ(Caller(server).status, 502U);
    server.RefuseUpgrades(0);

    Caller caller(server);
    server.React("unlogged/nop", {.error = "no"});
    EXPECT_EQ(server::Text(At(caller.Ask(Json::Object({{"req_id", 7}}), "unlogged/nop"), {"error"})), "no");

    server.React("", {.isSilent = true});
    caller.Send(Json::Object({{"req_id", 8}}), "unlogged/nop");
    const auto begin = std::chrono::steady_clock::now();
    server.React("unlogged/checkname", {.delay = std::chrono::milliseconds(50)});
    EXPECT_EQ(Number(At(caller.Ask(Json::Object({{"req_id", 9}}), "unlogged/checkname"), {"req_id"})), 9);
    EXPECT_GE(std::chrono::steady_clock::now() - begin, std::chrono::milliseconds(50));

    server.With([](server::World& world) { world.Maintain(60); });
    EXPECT_EQ(Number(At(caller.Ask(Json::Object(), "unlogged/checkmaintenance"), {"maintenance_on"})), 60);

    server.SendRaw("not json", false);
    EXPECT_TRUE(caller.Receive().empty());

    server.GoDown();
    EXPECT_THROW(caller.Receive(), std::exception);
    EXPECT_THROW(Caller{server}, std::exception);
    server.ComeBack();
    EXPECT_EQ(Caller(server).status, 101U);
    EXPECT_EQ(server.Tasks(), (std::vector<std::string>{"unlogged/nop", "unlogged/nop", "unlogged/checkname",
                                                        "unlogged/checkmaintenance"}));
}

TEST(GameServerTest, KeepsPicturesOfPlayers) {
    GameServer server;
    const Json login = Caller(server).Ask(Json::Object(), "unlogged/createplayer");
    asio::io_context context;
    asio::ip::tcp::socket socket(context);
    socket.connect({asio::ip::address_v4::loopback(), server.Port()});
    const auto ask = [&](beast::http::verb verb, const std::string& path, const std::string& body) {
        beast::http::request<beast::http::string_body> request(verb, path, 11);
        request.body() = body;
        request.prepare_payload();
        beast::http::write(socket, request);
        beast::flat_buffer buffer;
        beast::http::response<beast::http::string_body> response;
        beast::http::read(socket, buffer, response);
        return response;
    };
    const auto form = [](const std::string& sender) {
        return "--x\r\nContent-Disposition: form-data; name=\"file\"; "
               "filename=\"a.png\"\r\n\r\nPNG\r\n\r\n!\r\n"
               "--x\r\nContent-Disposition: form-data; name=\"token\"\r\n\r\n" +
               sender + "\r\n--x--\r\n";
    };
    using beast::http::verb;
    EXPECT_EQ(ask(verb::post, "/api/uploadavatar/", form("nobody")).result_int(), 403U);
    EXPECT_EQ(
        ask(verb::post, "/api/uploadavatar/", form(server::Text(At(login, {"login", "token"})))).result_int(),
        200U);
    const std::string picture =
        "/avatars/" + std::to_string(Number(At(login, {"login", "id"}))) + ".png?rand=1";
    EXPECT_EQ(ask(verb::get, picture, "").body(), "PNG\r\n\r\n!");
    EXPECT_EQ(ask(verb::get, "/assets/../world/player.json", "").result_int(), 404U);
}

}  // namespace
