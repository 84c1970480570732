/*
 * Tests the HTTP client over real sockets, against a server that plays prepared scripts in order
 * or against the game server. The client passes its callbacks to the function given to its
 * constructor, which queues them under a lock. RunUntil takes them out and runs them on the test's
 * thread, so a callback runs only while a test is inside RunUntil. Ask wraps this for a single
 * request and returns its result.
 */
#include <gtest/gtest.h>

#include <condition_variable>
#include <deque>
#include <mutex>

#include <boost/asio/read.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "platform/http/CurlHttp.h"
#include "server/GameServer.h"
#include "tests/framework/core/TempFolder.h"
#include "tests/framework/websockets/Certificate.h"

namespace platform {
namespace {

using framework::ScriptedServer;
using framework::tcp;
using namespace std::chrono_literals;

/// Reads the headers of a request, and as much of the body as "Content-Length" announces.
std::string ReadRequest(tcp::socket& socket) {
    std::string request;
    // The returned length ends right after the blank line, but the string may already hold the
    // beginning of the body.
    const std::size_t head =
        boost::asio::read_until(socket, boost::asio::dynamic_buffer(request), "\r\n\r\n");
    constexpr std::string_view LENGTH = "Content-Length: ";
    // If the header is missing, `at` is npos and thus not below `head`. A match inside the body is
    // ignored too.
    if (const std::size_t at = request.find(LENGTH); at < head) {
        const std::size_t size = head + std::stoul(request.substr(at + LENGTH.size()));
        if (size > request.size()) {
            // Only the remainder is read. With 100 bytes of headers, a length of 50 and 120 bytes
            // received, 30 are left; asking for more would block.
            const std::size_t known = request.size();
            request.resize(size);
            boost::asio::read(socket, boost::asio::buffer(request.data() + known, size - known));
        }
    }
    return request;
}

ScriptedServer::Script Responding(std::string response, std::string* request = nullptr) {
    // The script copies the response, but only the pointer to `request`, so that string must
    // outlive the server.
    return [=](tcp::socket& socket) {
        const std::string received = ReadRequest(socket);
        if (request) *request = received;
        boost::asio::write(socket, boost::asio::buffer(response));
    };
}
std::string Response(std::string_view status, std::string_view body) {
    // Closing the connection makes the client connect again for its next request, which then gets
    // the next script.
    return "HTTP/1.1 " + std::string(status) + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\nConnection: close\r\n\r\n" + std::string(body);
}

/// Reads the request, but never responds. Ends when the client disconnects.
void Stall(tcp::socket& socket) {
    ReadRequest(socket);
    char byte;
    // No byte is expected. The read blocks until the connection closes and then throws, which ends
    // the script.
    boost::asio::read(socket, boost::asio::buffer(&byte, 1));
}

class HttpTest : public testing::Test {
protected:
    /// Runs the functions queued for the main thread until `isDone` returns true. Returns false if this takes
    /// too long.
    bool RunUntil(const std::function<bool()>& isDone, std::chrono::milliseconds limit = 20s) {
        // The limit covers the whole call, not each function that is run.
        const auto end = std::chrono::steady_clock::now() + limit;
        while (!isDone()) {
            std::unique_lock lock(_sync);
            if (!_arrived.wait_until(lock, end, [&] { return !_actions.empty(); })) return false;
            const auto action = std::move(_actions.front());
            _actions.pop_front();
            // The function runs without the lock, so that the client can queue more in the
            // meantime and the function may use the client itself.
            lock.unlock();
            action();
        }
        return true;
    }
    HttpResult Ask(HttpRequest request) {
        std::optional<HttpResult> result;
        http->Send(std::move(request), [&](HttpResult response) { result = std::move(response); });
        EXPECT_TRUE(RunUntil([&] { return result.has_value(); }));
        // A timeout has already failed the test by now; the default result spares callers an empty
        // optional.
        return result.value_or(HttpResult());
    }

private:
    std::mutex _sync;
    std::condition_variable _arrived;
    std::deque<std::function<void()>> _actions;

protected:
    // Declared after the queue, so it is destroyed first and can't add to a queue that is gone. It
    // is optional so that a test can destroy it early.
    std::optional<CurlHttp> http{std::in_place, [this](std::function<void()> action) {
                                     const std::lock_guard lock(_sync);
                                     _actions.push_back(std::move(action));
                                     _arrived.notify_one();
                                 }};
};

TEST_F(HttpTest, GetsBytesAndPostsForms) {
    // The explicit length keeps the zero byte, at which a plain literal would end. It shows that
    // bodies and uploaded files aren't treated as C strings.
    const std::string bytes("a\0b", 3);
    std::string form, empty;
    // The first two scripts serve one request: the client follows the redirect to /b by itself.
    const ScriptedServer server(
        {Responding("HTTP/1.1 302 Found\r\nLocation: /b\r\nConnection: close\r\n\r\n"),
         Responding(Response("200 OK", bytes)), Responding(Response("200 OK", "done"), &form),
         Responding(Response("204 No Content", ""), &empty)});
    const HttpResult got = Ask({.url = server.Url("http") + "/a"});
    EXPECT_TRUE(got.IsOk()) << got.error;
    EXPECT_EQ(got.body, bytes);

    const HttpResult posted = Ask({.url = server.Url("http") + "/up/",
                                   .headers = {{"Authorization", "Basic eA=="}},
                                   .form = {{{"token", "abc"}, {"file", bytes, "me.png"}}}});
    EXPECT_EQ(posted.body, "done");
    EXPECT_TRUE(form.starts_with("POST /up/ HTTP/1.1\r\n"));
    for (const std::string& part :
         {std::string("Authorization: Basic eA==\r\n"), std::string("name=\"token\"\r\n\r\nabc\r\n"),
          std::string("name=\"file\"; filename=\"me.png\"\r\n"), "\r\n\r\n" + bytes + "\r\n"})
        EXPECT_NE(form.find(part), std::string::npos) << part << "\nin\n" << form;

    // A form without fields still makes the request a POST, and an address without a path asks for
    // "/".
    EXPECT_EQ(Ask({.url = server.Url("http"), .form = {{}}}).status, 204);
    EXPECT_TRUE(empty.starts_with("POST / "));
    EXPECT_NE(empty.find("Content-Length: 0\r\n"), std::string::npos);
}

TEST_F(HttpTest, ReportsKindOfProblemAndRetriesTemporaryOnes) {
    const std::string good = Response("200 OK", "12345");
    // The status is that of the headers, if they arrived: the response that is cut off has 200
    // although only 3 of its 5 bytes came, while a connection without a response has 0.
    const struct {
        const char* what;
        ScriptedServer::Script first;
        HttpProblem problem;
        int status;
        bool isRetried;
    } CASES[] = {
        {"missing", Responding(Response("404 Not Found", "why")), HttpProblem::Status, 404, false},
        {"busy", Responding(Response("503 Busy", "")), HttpProblem::Status, 503, true},
        {"cut off", Responding(good.substr(0, good.size() - 2)), HttpProblem::Network, 200, true},
        {"hung up", [](tcp::socket&) {}, HttpProblem::Network, 0, true},
        {"silent", Stall, HttpProblem::Network, 0, true},
        {"too large", Responding(Response("200 OK", "123456")), HttpProblem::Size, 200, false},
    };
    for (const auto& c : CASES) {
        SCOPED_TRACE(c.what);
        // The first script answers the request without retries, the second the first attempt of
        // the repeated one, and the third its first retry. So `onRetry` is called once, with 1,
        // although three retries are allowed.
        const ScriptedServer server({c.first, c.first, Responding(good)});
        // The good body has exactly 5 bytes and passes the size limit; "123456" is one too long.
        HttpRequest request{.url = server.Url("http"), .timeout = 300ms, .retryDelay = 1ms, .maxSize = 5};
        const HttpResult once = Ask(request);
        EXPECT_EQ(once.problem, c.problem) << once.error;
        EXPECT_EQ(once.status, c.status);
        EXPECT_FALSE(once.error.empty());

        std::vector<int> retries;
        request.retries = 3;
        request.onRetry = [&](const HttpResult& failed, int retry) {
            EXPECT_EQ(failed.problem, c.problem);
            retries.push_back(retry);
        };
        const HttpResult again = Ask(request);
        EXPECT_EQ(again.IsOk(), c.isRetried);
        EXPECT_EQ(retries, c.isRetried ? std::vector{1} : std::vector<int>());
    }
    // The file exists on the usual system, but the client must not read addresses of other
    // schemes.
    EXPECT_EQ(Ask({.url = "file:///etc/passwd", .retries = 1}).problem, HttpProblem::Network);
}

TEST_F(HttpTest, RejectsUntrustedCertificates) {
    // Both certificates carry the same name, so trust is the only difference. Status 404 proves
    // that the connection was accepted and the server answered; 0 means that no response came.
    const framework::Certificate good("localhost"), unknown("localhost");
    good.Trust();
    for (const auto& [certificate, status] : {std::pair(&good, 404), std::pair(&unknown, 0)}) {
        const ScriptedServer server({certificate->Serve()});
        EXPECT_EQ(Ask({.url = server.Url("https")}).status, status);
    }
}

TEST_F(HttpTest, DownloadsFilesInParallelDespiteServerErrors) {
    const framework::TempFolder folder;
    constexpr int COUNT = 8;
    const auto name = [](int i) { return "i_season_thaw__" + std::to_string(i) + ".png"; };
    // Each file is filled with its own number, so a body delivered to the wrong request is
    // noticed.
    for (int i = 0; i < COUNT; ++i)
        ASSERT_TRUE(
            engine::WriteFile(folder.path / "100" / name(i), std::string(1'000'000, static_cast<char>(i))));
    server::GameServer server({.world = {.files = folder.path}});
    // Two failures use up exactly the two retries allowed below. File 2 stalls once and gets a
    // shorter timeout to keep the test quick, and file 3 stays missing.
    server.FailHttp("/assets/" + name(0), {.status = 504, .times = 2});
    server.FailHttp("/assets/" + name(1), {.isCutOff = true, .times = 1});
    server.FailHttp("/assets/" + name(2), {.isStalling = true, .times = 1});
    server.FailHttp("/assets/" + name(3), {.status = 404});
    // Needs no lock, because the callbacks run on this thread inside RunUntil.
    int responses = 0;
    for (int i = 0; i < COUNT; ++i)
        http->Send({.url = server.HttpUrl() + "assets/" + name(i),
                    .timeout = i == 2 ? 5s : 20s,
                    .retries = 2,
                    .retryDelay = 10ms},
                   [&, i](const HttpResult& result) {
                       ++responses;
                       EXPECT_EQ(result.status, i == 3 ? 404 : 200) << result.error;
                       EXPECT_EQ(result.body, i == 3 ? "" : std::string(1'000'000, static_cast<char>(i)));
                   });
    EXPECT_TRUE(RunUntil([&] { return responses == COUNT; }));

    const std::string picture("PNG\r\n\0", 6);
    EXPECT_EQ(
        Ask({.url = server.HttpUrl() + "unity/logerror/",
             .form = {{{"player_id", "1"}, {"crc", ""}, {"message", "oh"}, {"files", picture, "a.png"}}}})
            .status,
        200);
    const engine::Json form = *server.Requests().back().Find("form");
    EXPECT_EQ(*form.Find("a.png")->AsText(), picture);
}

TEST_F(HttpTest, SlowResponseDoesNotTimeOut) {
    const ScriptedServer server({[](tcp::socket& socket) {
        ReadRequest(socket);
        // The response has 61 bytes, so it takes at least 610 ms, more than the timeout of 400 ms.
        // The timeout must therefore limit the silence between bytes, not the whole transfer.
        for (const char byte : Response("200 OK", "slow")) {
            std::this_thread::sleep_for(10ms);
            boost::asio::write(socket, boost::asio::buffer(&byte, 1));
        }
    }});
    EXPECT_EQ(Ask({.url = server.Url("http"), .timeout = 400ms}).body, "slow");
}

TEST_F(HttpTest, CancellingOrDestroyingPreventsCallbacks) {
    const ScriptedServer server({Stall, Stall});
    int responses = 0;
    const auto count = [&](const HttpResult&) { ++responses; };
    // Cancelled at once, so only the second request may be counted when both have had time to run
    // out.
    http->Cancel(http->Send({.url = server.Url("http"), .timeout = 100ms}, count));
    http->Send({.url = server.Url("http"), .timeout = 100ms}, count);
    EXPECT_TRUE(RunUntil([&] { return responses == 1; }));
    http->Send({.url = server.Url("http"), .timeout = 100ms}, count);
    // Gives the third request time to fail while nobody runs the queue, so its callback may
    // already be waiting there when the client is destroyed. The last check runs what is left and
    // must not count it.
    std::this_thread::sleep_for(200ms);
    const auto start = std::chrono::steady_clock::now();
    http.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 1s);
    EXPECT_FALSE(RunUntil([&] { return responses > 1; }, 50ms));
}

TEST_F(HttpTest, LogsRequestWithoutSecrets) {
    const ScriptedServer server({Responding(Response("200 OK", "12345"))});
    // Messages may be logged on the main thread or on another one, so both listeners share the
    // text under a lock.
    std::mutex sync;
    std::string log;
    const auto listen = [&](const engine::log::Message& message) {
        const std::lock_guard lock(sync);
        log += message.text + "\n";
    };
    const std::array listeners{engine::log::AddMainThreadListener(listen),
                               engine::log::AddOtherThreadsListener(listen)};
    std::string url = server.Url("http");
    url.insert(url.find("//") + 2, "user:secret@");
    Ask({.url = url + "/check?key=secret", .isLogged = true});
    // The listeners refer to local variables and must be gone before these are.
    for (const int listener : listeners) engine::log::RemoveListener(listener);
    EXPECT_TRUE(log.starts_with("GET " + server.Url("http") + "/check: 5 bytes in ")) << log;
}

}  // namespace
}  // namespace platform
