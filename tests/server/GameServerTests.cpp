/*
 * Talks to a `GameServer` through real loopback sockets, so that framing, timing and failures are
 * tested as a client meets them. `Caller` speaks the WebSocket protocol and `Browser` sends HTTP
 * requests; both take the port from the server, so it has to exist first. Replies are not matched
 * to requests: `Ask` takes whatever frame comes next, so a frame left unread shifts later answers.
 * Between requests, tests change the server through `With`, push frames with `SendRaw`, or make it
 * refuse, delay, fall silent or go down.
 */
#include <gtest/gtest.h>

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <ranges>

#include "engine/core/Files.h"
#include "platform/websocket/MessageBuffer.h"
#include "server/GameServer.h"
#include "tests/framework/core/TempFolder.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using server::At;
using server::GameServer;
using server::Json;
using server::Number;

namespace {

/// A minimal client for the server's protocol.
class Caller {
public:
    // The handshake reports into an error code instead of throwing, so a refused upgrade still
    // leaves its HTTP status in `status`. Connecting takes no error code and throws if nobody
    // listens.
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

    // Takes the request by value because the task is written into it. It doesn't wait for a reply,
    // so tests can also send requests that the server will lose.
    void Send(Json request, const std::string& task) {
        request.Set("task", task);
        _stream.binary(true);
        _stream.write(asio::buffer(request.Write()));
    }

    /// Waits for the next frame and returns its updates.
    std::vector<Json> Receive() {
        platform::MessageBuffer buffer;
        _stream.read(buffer);
        const std::string frame = beast::buffers_to_string(buffer.data());
        std::vector<Json> updates;
        std::size_t from = 0;
        // An update ends with a zero byte and a line feed. The length 2 is needed because the
        // string would otherwise stop at the zero byte. For two updates `{}` in a frame, `end` is
        // 2, then `from` is 4 and `end` is 6. Text without this ending is dropped.
        for (std::size_t end = 0; (end = frame.find(std::string("\0\n", 2), from)) != std::string::npos;
             from = end + 2) {
            updates.push_back(Json::Parse(frame.substr(from, end - from)));
        }
        return updates;
    }

    // Returns the last update of a single frame. The frame must hold at least one complete update,
    // because `back` is not allowed on an empty vector.
    Json Ask(const Json& request, const std::string& task) {
        Send(request, task);
        return Receive().back();
    }

    // Gives access to the TCP socket below the WebSocket, so that `IsSilent` can look for raw
    // bytes without waiting for a whole frame.
    asio::ip::tcp::socket& Line() { return _stream.next_layer(); }

    // The HTTP status of the handshake: 101 if the server has switched to WebSocket.
    unsigned status = 0;

private:
    // Has to stay above `_stream`, which is built from it and must be destroyed first.
    asio::io_context _context;
    beast::websocket::stream<asio::ip::tcp::socket> _stream{_context};
};

/// Whether neither data nor the end of the connection arrives for a moment.
bool IsSilent(asio::ip::tcp::socket& line) {
    // Leaves the server time to send something that it shouldn't; an immediate look could miss it.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    // A non-blocking read without anything to fetch fails with `would_block`. A byte gives no
    // error and a closed connection gives another one, so both count as not silent. A byte found
    // here is consumed.
    line.non_blocking(true);
    char byte = 0;
    beast::error_code error;
    line.read_some(asio::buffer(&byte, 1), error);
    line.non_blocking(false);
    return error == asio::error::would_block;
}

// Expects the whole reply to `createplayer`, not just its `login` part.
Json WithToken(const Json& login, Json request = Json::Object()) {
    request.Set("token", At(login, {"login", "token"}));
    return request;
}

TEST(GameServerTest, GuildMatesReceiveEachOthersUpdates) {
    GameServer server;
    Caller first(server);
    Caller second(server);
    const Json ann = first.Ask(Json::Object(), "unlogged/createplayer");
    const Json bob = second.Ask(Json::Object(), "unlogged/createplayer");
    EXPECT_NE(At(ann, {"login", "token"}), At(bob, {"login", "token"}));
    // Each caller finishes both requests before the next one starts, so Bob's joining is the first
    // thing that Ann hasn't read yet.
    for (auto [caller, login] : {std::pair(&first, &ann), {&second, &bob}}) {
        caller->Ask(WithToken(*login, Json::Object({{"guild_id", 27}, {"invitation_id", 1}})),
                    "logged/guild/join");
        EXPECT_FALSE(
            At(caller->Ask(WithToken(*login), "logged/player/init"), {"guilds", "27", "members"}).IsNull());
    }
    // Bob joined after Ann, so she gets an update about it.
    EXPECT_FALSE(At(first.Receive().at(0), {"guilds", "27"}).IsNull());

    // The message ends in the middle of a letter. Passed on in a text frame, it would end the connection of
    // everybody who receives it.
    const Json refusal =
        second.Ask(WithToken(bob, Json::Object({{"msg", "caf\xC3"}})), "logged/guild/addchat");
    // In UTF-8, 0xC3 opens a letter of two bytes, and the second one is missing here.
    EXPECT_FALSE(At(refusal, {"error"}).IsNull());
    second.Ask(WithToken(bob, Json::Object({{"msg", "Hello"}})), "logged/guild/addchat");
    // Starts without `chat`, so at least one frame is read. Other updates may reach Ann first and
    // are skipped; each read blocks until a frame arrives.
    Json update;
    while (At(update, {"chat"}).IsNull()) update = first.Receive().back();
    EXPECT_EQ(Number(At(At(update, {"chat"}).Members().at(0).value, {"p"})),
              Number(At(bob, {"login", "id"})));
}

TEST(GameServerTest, HandlesRequestsOfAnyLength) {
    GameServer server;
    Caller caller(server);
    std::string text;
    // With a buffer that grows as needed, some of these requests would fill it exactly, and the server would
    // lose the connection: see `platform::MessageBuffer`.
    for (int i = 0; text.size() < 6000; ++i) {
        // Adds two to four bytes per round, as the remainder has at most three digits: 32 * 32 %
        // 977 is 47, which adds ",47". The lengths thus rise in small, uneven steps. The loop ends
        // within 3000 rounds, so the square can't overflow.
        text += "," + std::to_string(i * i % 977);
        const Json request = Json::Object({{"req_id", i}, {"receipt", text}});
        // The echoed `req_id` shows that the reply belongs to this request and not to an earlier
        // one.
        ASSERT_EQ(Number(At(caller.Ask(request, "unlogged/nop"), {"req_id"})), i) << text.size();
    }
}

TEST(GameServerTest, TestsCanMakeRequestsAndConnectionsFail) {
    GameServer server({.world = {.seed = 5, .now = 1'800'000'000}});
    server.RefuseUpgrades(502);
    EXPECT_EQ(Caller(server).status, 502U);
    // Zero lifts the refusal, so the next handshake can succeed.
    server.RefuseUpgrades(0);

    Caller caller(server);
    server.OverrideResponse("unlogged/nop", {.error = "no"});
    EXPECT_EQ(server::Text(At(caller.Ask(Json::Object({{"req_id", 7}}), "unlogged/nop"), {"error"})), "no");

    server.OverrideResponse("", {.isSilent = true});
    caller.Send(Json::Object({{"req_id", 8}}), "unlogged/nop");
    const auto begin = std::chrono::steady_clock::now();
    server.OverrideResponse("unlogged/checkname", {.delay = std::chrono::milliseconds(50)});
    // Request 8 must stay unanswered. If the server replied to it, `Ask` would return that frame
    // and the id would be 8 instead of 9.
    EXPECT_EQ(Number(At(caller.Ask(Json::Object({{"req_id", 9}}), "unlogged/checkname"), {"req_id"})), 9);
    EXPECT_GE(std::chrono::steady_clock::now() - begin, std::chrono::milliseconds(50));

    server.With([](server::World& world) { world.SetMaintenance(60); });
    EXPECT_EQ(Number(At(caller.Ask(Json::Object(), "unlogged/checkmaintenance"), {"maintenance_on"})), 60);

    // The text lacks the ending of an update, so the frame arrives but `Receive` finds nothing
    // complete in it.
    server.SendRaw("not json", false);
    EXPECT_TRUE(caller.Receive().empty());

    server.GoDown();
    // An open connection fails when it is read, a new one already when it connects.
    EXPECT_THROW(caller.Receive(), std::exception);
    EXPECT_THROW(Caller{server}, std::exception);
    server.ComeBack();
    EXPECT_EQ(Caller(server).status, 101U);
    // The list also contains the request that got no reply, and it outlasts `GoDown` and
    // `ComeBack`. The connections made only for their status add nothing.
    EXPECT_EQ(server.Tasks(), (std::vector<std::string>{"unlogged/nop", "unlogged/nop", "unlogged/checkname",
                                                        "unlogged/checkmaintenance"}));
}

TEST(GameServerTest, SilentServerLosesRequestsAndKeepsConnectionsOpen) {
    GameServer server;
    Caller caller(server);
    caller.Ask(Json::Object(), "unlogged/nop");
    asio::io_context context;
    const http::request<http::empty_body> request(http::verb::get, "/check", 11);
    // One socket connects before the silence and the other during it, because the server has to
    // keep both kinds open without answering.
    asio::ip::tcp::socket before(context);
    asio::ip::tcp::socket meanwhile(context);
    before.connect({asio::ip::address_v4::loopback(), server.Port()});
    server.FallSilent();
    meanwhile.connect({asio::ip::address_v4::loopback(), server.Port()});
    caller.Send(Json::Object(), "unlogged/nop");
    for (asio::ip::tcp::socket* const line : {&before, &meanwhile}) http::write(*line, request);
    for (asio::ip::tcp::socket* const line : {&caller.Line(), &before, &meanwhile})
        EXPECT_TRUE(IsSilent(*line));

    server.ComeBack();
    // Nothing may hang after the return: `Receive` throws instead of waiting, and the two HTTP
    // sockets get data or their end, which `IsSilent` doesn't tell apart.
    EXPECT_THROW(caller.Receive(), std::exception);
    EXPECT_FALSE(IsSilent(before));
    EXPECT_FALSE(IsSilent(meanwhile));
    EXPECT_EQ(server.Tasks(), std::vector<std::string>{"unlogged/nop"}) << "later requests have to be lost";
    EXPECT_FALSE(Caller(server).Ask(Json::Object(), "unlogged/nop").IsNull());
}

/// Compares the keys of a response, frame by frame and update by update.
TEST(GameServerTest, ResponseStyleDecidesHowResponsesAreSplit) {
    using ResponseStyle = GameServer::ResponseStyle;
    using Updates = std::vector<std::string>;
    // The inner lists are frames and their strings are updates, written as keys that each end with
    // a space. `DataFirst` expects two frames with one update each, whereas `KeyByKey` expects one
    // frame with three updates.
    const std::pair<ResponseStyle, std::vector<Updates>> CASES[] = {
        {ResponseStyle::AllInReply, {{"checkname req_id ts "}}},
        {ResponseStyle::DataFirst, {{"checkname ts "}, {"req_id "}}},
        {ResponseStyle::StatusFirst, {{"req_id "}, {"checkname ts "}}},
        {ResponseStyle::KeyByKey, {{"checkname ", "ts ", "req_id "}}},
        {ResponseStyle::BriefLogin, {{"checkname req_id ts "}}},
        {ResponseStyle::BriefUpdates, {{"checkname req_id ts "}}}};
    for (const auto& [style, answer] : CASES) {
        SCOPED_TRACE(engine::EnumName(style));
        GameServer server({.world = {.guest = 1001}, .responseStyle = style});
        Caller caller(server);
        // Reduces a frame to the keys of its updates, since values such as `ts` may differ between
        // runs. `{"req_id":1,"ts":5}` becomes "req_id ts ".
        const auto receive = [&] {
            Updates updates;
            for (const Json& update : caller.Receive()) {
                std::string& keys = updates.emplace_back();
                for (const auto& [key, value] : update.Members()) keys += key + " ";
            }
            return updates;
        };
        const Json request = Json::Object({{"req_id", 1}, {"name", "Nia"}});
        caller.Send(request, "unlogged/unknown");
        // Errors arrive in one piece with all of these styles, even those that split other
        // replies.
        EXPECT_EQ(receive(), Updates{"error req_id ts "});

        caller.Send(request, "unlogged/checkname");
        // Reading the first frame proves that the response is on its way before the unrelated
        // frame is sent.
        EXPECT_EQ(receive(), answer.front());
        // This frame must not arrive between the parts of the response.
        server.SendRaw("{\"news\": 1}" + std::string("\0\n", 2));
        // The first frame has been compared already. Styles with a single frame skip this loop,
        // and the news comes next.
        for (const Updates& frame : answer | std::views::drop(1)) EXPECT_EQ(receive(), frame);
        EXPECT_EQ(receive(), Updates{"news "});
    }
}

TEST(GameServerTest, BriefLoginOmitsDataThatOtherRequestsReturn) {
    // With a `guest`, the token "any" is enough for a login, so no player has to be created.
    GameServer server({.world = {.guest = 1001}, .responseStyle = GameServer::ResponseStyle::BriefLogin});
    const Json login = Caller(server).Ask(Json::Object({{"token", "any"}}), "logged/player/init");
    for (const char* const key : {"player", "player_skins", "season", "boss_events", "onids"})
        EXPECT_FALSE(At(login, {key}).IsNull()) << key;
    for (const char* const key : {"guilds", "gifts", "chat", "guild_applications", "battle_log", "pinfo"})
        EXPECT_TRUE(At(login, {key}).IsNull()) << key;
}

TEST(GameServerTest, OwnNameIsAvailableInDifferentCase) {
    GameServer server({.world = {.guest = 1001}});
    Caller caller(server);
    caller.Ask(Json::Object({{"token", "any"}}), "logged/player/init");
    // Capitals and the space at the end make sure that the server doesn't just compare the texts
    // byte by byte.
    for (const auto& [name, isFree] : {std::pair("WREN ", true), {"MIRA ", false}}) {
        const Json reply = caller.Ask(Json::Object({{"name", name}}), "unlogged/checkname");
        EXPECT_EQ(At(reply, {"checkname"}) == Json(""), isFree) << name;
    }
}

TEST(GameServerTest, BriefUpdatesOmitValuesThatTheClientKnows) {
    GameServer server({.world = {.guest = 1001}, .responseStyle = GameServer::ResponseStyle::BriefUpdates});
    Caller caller(server);
    const Json login = Json::Object({{"token", "any"}});
    caller.Ask(login, "logged/player/init");
    // Sends an update to the guest through the world and returns the text that arrives. The
    // comparison is by text, so the order of keys matters too.
    const auto deliver = [&](std::string_view update) {
        server.With(
            [&](server::World& world) { world.SendUpdate(*world.FindPlayer(1001), Json::Parse(update)); });
        return caller.Receive().at(0).Write();
    };
    // The order of the cases matters, because the server remembers what it has sent. After `xp` 8,
    // an update with `xp` 9 arrives without the unchanged `lvl`. After `del` the same member
    // arrives whole again. Entries of `fighters` keep their `id` even when shortened, while the
    // known `id` of the player is left out.
    const std::pair<std::string_view, std::string_view> CASES[] = {
        {R"({"player":{"id":1001,"gems":5},"ts":7})", R"({"player":{"gems":5},"ts":7})"},
        {R"({"guilds":{"11":{"members":{"3":{"lvl":4,"xp":8}}}}})", ""},
        {R"({"guilds":{"11":{"members":{"3":{"lvl":4,"xp":9}}}}})",
         R"({"guilds":{"11":{"members":{"3":{"xp":9}}}}})"},
        {R"({"guilds":{"11":{"members":{"3":{"del":1}}}}})", ""},
        {R"({"guilds":{"11":{"members":{"3":{"lvl":4,"xp":9}}}}})", ""},
        // `critrel` is sent even if its values are the same as before, because they mean another attack.
        {R"({"battle_log":{"1":{"critrel":[5,6],"fighters":{"0":[{"id":5,"tm":1,"sc":10}]}}}})", ""},
        {R"({"battle_log":{"1":{"critrel":[5,6],"fighters":{"0":[{"id":5,"tm":1,"sc":12}]}}}})",
         R"({"battle_log":{"1":{"critrel":[5,6],"fighters":{"0":[{"sc":12,"id":5}]}}}})"},
        // Gifts are always sent whole, because clients don't keep all of their values.
        {R"({"gifts":{"1":{"ts":7,"cnt":1}}})", ""},
        {R"({"gifts":{"1":{"ts":7,"cnt":2}}})", ""}};
    // A case without a second text expects the update to arrive unchanged.
    for (const auto& [update, received] : CASES)
        EXPECT_EQ(deliver(update), received.empty() ? update : received);
    // `CASES[6]` is the attack with `sc` 12, which arrived shortened in the loop. After another
    // login it has to arrive whole. The index has to follow if cases are inserted before it.
    caller.Ask(login, "logged/player/init");
    EXPECT_EQ(deliver(CASES[6].first), CASES[6].first) << "after a login the client may know nothing";
}

/// Sends HTTP requests, each on a new connection. Throws if a response is incomplete.
class Browser {
public:
    explicit Browser(const GameServer& server) : _port(server.Port()) {}

    http::response<http::string_body> Get(const std::string& path) {
        return Ask({http::verb::get, path, 11});
    }

    /// Sends a request as a page of another website would. If `connection` is "upgrade", it asks for a
    /// WebSocket.
    http::response<http::string_body> GetAsPage(const std::string& path, const char* connection) {
        http::request<http::string_body> request(http::verb::get, path, 11);
        request.set(http::field::origin, "https://example.com");
        request.set(http::field::connection, connection);
        // Sent in both cases; without "upgrade" in the `Connection` header it doesn't ask for
        // another protocol.
        request.set(http::field::upgrade, "websocket");
        return Ask(std::move(request));
    }

    /// Posts a form with these fields. A field with a dot in its name is sent as a file.
    http::response<http::string_body> Post(const std::string& path,
                                           const std::map<std::string, std::string>& fields) {
        http::request<http::string_body> request(http::verb::post, path, 11);
        // The boundary is declared without the two hyphens that precede it in the body. Both
        // places have to change together.
        request.set(http::field::content_type, "multipart/form-data; boundary=x-1");
        request.set(http::field::authorization, "Basic eDp5");
        for (const auto& [name, value] : fields) {
            // `token` becomes `name="token"`, while `a.png` becomes `name="file";
            // filename="a.png"`. The line break after the value belongs to the next boundary, not
            // to the value.
            const bool isFile = name.find('.') != std::string::npos;
            request.body() += "--x-1\r\nContent-Disposition: form-data; name=\"" +
                              (isFile ? "file\"; filename=\"" + name : name) + "\"\r\n\r\n" + value + "\r\n";
        }
        request.body() += "--x-1--\r\n";
        return Ask(std::move(request));
    }

private:
    http::response<http::string_body> Ask(http::request<http::string_body> request) {
        beast::tcp_stream stream(_context);
        stream.connect(asio::ip::tcp::endpoint(asio::ip::address_v4::loopback(), _port));
        // Sets the content length, from which the server knows where a posted form ends.
        request.prepare_payload();
        http::write(stream, request);
        // May read beyond the response, which does no harm because the connection isn't used
        // again.
        beast::flat_buffer buffer;
        http::response<http::string_body> response;
        http::read(stream, buffer, response);
        return response;
    }

    asio::io_context _context;
    std::uint16_t _port;
};

TEST(GameServerTest, ServesUploadedPicturesOfPlayers) {
    GameServer server;
    const Json login = Caller(server).Ask(Json::Object(), "unlogged/createplayer");
    const std::string token = server::Text(At(login, {"login", "token"}));
    Browser browser(server);
    // Contains an empty line, the same bytes that end the headers of a form's part, so a server
    // that splits there would damage the picture.
    const std::string picture = "PNG\r\n\r\n!";
    // Fields are sent in the order of the map, so the file precedes the token and the server has
    // to read the whole form before it can decide.
    EXPECT_EQ(browser.Post("/api/uploadavatar/", {{"a.png", picture}, {"token", "x"}}).result_int(), 403U);
    EXPECT_EQ(browser.Post("/api/uploadavatar/", {{"a.png", picture}, {"token", token}}).result_int(), 200U);
    const std::string path = "/avatars/" + std::to_string(Number(At(login, {"login", "id"}))) + ".png?rand=1";
    EXPECT_EQ(browser.Get(path).body(), picture);
    // Nobody has uploaded these two pictures: 1002 has one from the start and 1004 has none.
    EXPECT_TRUE(browser.Get("/avatars/1002.png?rand=1").body().starts_with("\x89PNG"));
    EXPECT_EQ(browser.Get("/avatars/1004.png").result_int(), 404U);
}

TEST(GameServerTest, AcceptsOnlyCompleteReports) {
    GameServer server;
    Browser browser(server);
    EXPECT_EQ(browser.Post("/unity/logerror/", {{"message", "oh"}}).result_int(), 400U);
    // Empties the record, so that the complete report is at index 0 below.
    server.ForgetRequests();
    std::map<std::string, std::string> report = {
        {"reporter", "Wren"}, {"title", "It rains"}, {"description", "in"}, {"log_data.zip", "PK"}};
    EXPECT_EQ(browser.Post("/unity/createjira/", report).result_int(), 200U);
    // The file is recorded under its file name, although the form calls the field `file`.
    EXPECT_EQ(At(server.Requests().at(0), {"form", "log_data.zip"}), Json("PK"));
}

TEST(GameServerTest, RefusesRequestsFromWebPages) {
    GameServer server;
    Browser browser(server);
    // A plain request and a WebSocket handshake have to be refused alike.
    for (const char* const connection : {"keep-alive", "upgrade"})
        EXPECT_EQ(browser.GetAsPage("/check", connection).result_int(), 403U) << connection;
}

TEST(GameServerTest, ListsAndServesFilesByQuality) {
    const framework::TempFolder folder;
    const std::string hash = "_9e107d9d372bb6826bd81d3542a419d6.";
    // Each file contains its own relative path, so a response's body tells which file was served.
    // The third one has a name that the server doesn't offer.
    for (const auto& name :
         {"100/i_season_thaw" + hash + "png", "chests/50/a_chest_key_thaw__Key" + hash + "pack",
          "100/unknown" + hash + "png"}) {
        ASSERT_TRUE(engine::WriteFile(folder.path / name, name));
    }
    GameServer server({.world = {.files = folder.path}});
    const auto list = [&](int quality) {
        const Json request = Json::Object({{"quality", quality}});
        return At(Caller(server).Ask(request, "unlogged/getfilesinfo"), {"files_list"}).Write();
    };
    // The last cell is the name without its first two characters and without the hash:
    // `i_season_thaw` is listed as `season_thaw`. `unknown` is missing although it lies in the
    // same folder.
    EXPECT_EQ(list(100), R"([[92061,100,"i_season_thaw)" + hash + R"(png","season_thaw"]])");
    EXPECT_EQ(list(50), R"([[92066,50,"a_chest_key_thaw__Key)" + hash + R"(pack","chest_key_thaw__Key"]])");
    Browser browser(server);
    // The URL has no quality in it; the server finds the folder from the file name.
    EXPECT_EQ(browser.Get("/assets/i_season_thaw" + hash + "png").body(), "100/i_season_thaw" + hash + "png");
    EXPECT_EQ(browser.Get("/assets/unknown" + hash + "png").result_int(), 404U);
    EXPECT_EQ(browser.Get("/assets/../world/player.json").result_int(), 404U);
}

TEST(GameServerTest, TestsCanMakeHttpRequestsFail) {
    GameServer server;
    Browser browser(server);
    const std::string path = "/check?access_key=1";
    const std::string whole = browser.Get(path).body();

    // Counting starts with this call, so the request for `whole` doesn't matter. Of the next four
    // requests, the second and third fail.
    server.FailHttp("/check", {.status = 502, .from = 2, .times = 2});
    std::vector<unsigned> results;
    for (int i = 0; i < 4; ++i) results.push_back(browser.Get(path).result_int());
    EXPECT_EQ(results, (std::vector<unsigned>{200, 502, 502, 200}));

    server.FailHttp("/check", {.isDamaged = true, .times = 1});
    const std::string damaged = browser.Get(path).body();
    // The length stays the same, so a client can notice the damage only from the content.
    EXPECT_EQ(damaged.size(), whole.size());
    EXPECT_NE(damaged, whole);

    server.FailHttp("/check", {.isStalling = true, .times = 1});
    asio::io_context context;
    asio::ip::tcp::socket socket(context);
    socket.connect({asio::ip::address_v4::loopback(), server.Port()});
    http::write(socket, http::request<http::empty_body>(http::verb::get, path, 11));
    std::string half;
    // Reads single bytes up to the opening brace of the body, so that no more of the body is taken
    // by accident.
    while (half.find("\r\n\r\n{") == std::string::npos) {
        half.resize(half.size() + 1);
        asio::read(socket, asio::buffer(&half.back(), 1));
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    socket.non_blocking(true);
    beast::error_code error;
    std::string rest(100, ' ');
    // One byte of the body has been read, so a whole response would leave `whole.size() - 1`.
    // Fewer have to be waiting, and then neither more data nor the end may follow.
    EXPECT_LT(socket.read_some(asio::buffer(rest), error), whole.size() - 1);
    EXPECT_TRUE(IsSilent(socket));

    server.FailHttp("/", {.isCutOff = true});
    // A connection that ends within the response makes the read throw, unlike the stalled one
    // above, which stays open.
    EXPECT_THROW(browser.Get(path), beast::system_error);
    server.RespondNormally();
    EXPECT_EQ(browser.Get(path).body(), whole);
}

}  // namespace
