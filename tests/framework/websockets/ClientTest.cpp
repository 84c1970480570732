/*
 * Tests the WebSocket client against a scripted server that runs in a thread of its own and serves
 * one connection per script. The client's callbacks and the received frames add lines to one list,
 * so a single comparison checks both content and order. They run while the main thread ticks, so
 * the tests call WaitFor to get expected events and StepFor to show that no more arrive. Scripts
 * often write or read below the WebSocket layer to produce frames and silences that a proper
 * server wouldn't.
 */
#include "framework/websockets/Client.h"

#include <atomic>
#include <boost/asio/read.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/streambuf.hpp>
#include <boost/asio/write.hpp>
#include <cstdlib>
#include <future>

#include "tests/framework/core/ServicesFixture.h"
#include "tests/framework/websockets/Certificate.h"

namespace framework {
namespace {

using std::chrono::steady_clock;
using WebSocket = ScriptedServer::WebSocket;

class ClientTest : public ServicesFixture {
protected:
    ClientTest() { Create(); }
    ~ClientTest() override {
        // Some tests have already released the client. Otherwise it is closed before the services
        // that it uses finish.
        if (client) client->Close();
        locator->Finish(std::chrono::minutes(1));
    }

    void Connect(const std::string& url, const ConnectionConfig& config = {}) {
        Make(url, config);
        client->Connect(Record("opened"), Record("closed"), Record("failed"));
    }
    void Make(const std::string& url, const ConnectionConfig& config = {}) {
        client = std::make_shared<Client>(
            platform::WebSocketAddress::Parse(url).value(), locator->Logger(), locator->BackgroundWorker(),
            [this](std::string_view frame) -> std::function<void()> {
                // The action runs later on the main thread, when the view of the frame may be
                // gone, so it keeps a copy of the text.
                return [this, text = std::string(frame)] { events.push_back(text); };
            },
            platform::LogLevel::All, "|", config);
    }
    // Keeps just the pointer, so the name must outlive the callback, as a literal does.
    Client::Callback Record(const char* event) {
        return [this, event] { events.emplace_back(event); };
    }

    /// Runs the main thread until there are `count` events, or for at most 30 seconds.
    void WaitFor(std::size_t count) {
        // Running out of time isn't reported here. The caller's comparison of the events shows it.
        const auto end = steady_clock::now() + std::chrono::seconds(30);
        while (events.size() < count && steady_clock::now() < end) {
            locator->Tick();
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
    }
    void StepFor(std::chrono::milliseconds duration) {
        for (const auto end = steady_clock::now() + duration; steady_clock::now() < end;) {
            locator->Tick();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    bool HasLogged(std::string_view text) {
        const Lines lines = TakeLines();
        return std::ranges::any_of(lines,
                                   [&](const std::string& line) { return line.find(text) != line.npos; });
    }

    std::shared_ptr<Client> client;
    Lines events;
};

TEST_F(ClientTest, MessagesArriveInOrderAndLogMasksSecrets) {
    const ScriptedServer server({ScriptedServer::Accepting(ScriptedServer::Echo)});
    Connect(server.Url());
    EXPECT_FALSE(client->IsConnected());
    Lines expected{"opened", R"({"token":"s3cret"})"};
    // The connection isn't open yet, but the message is accepted and arrives after "opened".
    EXPECT_TRUE(client->SendBinary(expected[1]));
    // A second call has no effect: "x" must not appear among the events.
    client->Connect(Record("x"), Record("x"), Record("x"));
    WaitFor(2);
    for (int i = 0; i < 200; ++i) {
        // Mixes short messages with some of 100,000 characters, which take longer and would be
        // overtaken if the order weren't kept. The number at the end makes each one unique: 3
        // gives "aaa3".
        expected.push_back(std::string(i % 10 == 0 ? 100'000 : i, 'a') + std::to_string(i));
        EXPECT_TRUE(i % 2 == 0 ? client->SendText(expected.back()) : client->SendBinary(expected.back()));
    }
    WaitFor(expected.size());
    EXPECT_EQ(events, expected);
    EXPECT_EQ(client->StatusCode(), 101);

    // Has 9 characters but counts as 2 messages, since empty parts between the separators are left
    // out.
    client->SendText("one||two|");
    WaitFor(expected.size() + 1);
    const std::string log = ReadLog();
    EXPECT_NE(log.find("received text data (length: 9 count: 2): one\ntwo"), log.npos);
    // The length 18 is that of the original text, although the secret is masked.
    EXPECT_NE(log.find(R"(received binary data (length: 18 count: 1): {"token":"***"})"), log.npos);
    EXPECT_EQ(log.find("s3cret"), log.npos);

    client->Close();
    EXPECT_FALSE(client->SendText("late"));
    StepFor(std::chrono::milliseconds(50));
    // Closing the connection from this side calls neither "closed" nor "failed".
    EXPECT_EQ(events.size(), expected.size() + 1);
}

TEST_F(ClientTest, CompressesMessagesFromConfiguredLength) {
    std::promise<std::string> firstBytes;
    const ScriptedServer server({ScriptedServer::Accepting([&](WebSocket& webSocket) {
        // Read below the WebSocket layer, to see which frame is marked as compressed: the first has 255
        // bytes, the second 256.
        std::string bytes(8 + 255 + 1, '\0');
        // A client's frame of 255 bytes has a header of 8: two basic bytes, two for the length and
        // four for the mask. The last byte read is therefore the first of the second frame.
        net::read(webSocket.next_layer(), net::buffer(bytes));
        firstBytes.set_value({bytes.front(), bytes.back()});
        webSocket.next_layer().close();
    })});
    Connect(server.Url());
    client->SendBinary(std::string(255, 'a'));
    client->SendBinary(std::string(256, 'a'));
    WaitFor(2);
    EXPECT_EQ(events, (Lines{"opened", "failed"}));
    // 0x82 is a complete binary message. 0xC2 has the bit 0x40 in addition, which marks compressed
    // data.
    EXPECT_EQ(firstBytes.get_future().get(), "\x82\xC2");
}

TEST_F(ClientTest, DecompressesMessagesOfAnyLength) {
    // Whatever the size of the read buffer, one of these messages fills it exactly or is one or two bytes
    // longer.
    Lines expected{"opened"};
    std::string text;
    // Gives ",0,1,4,9" and so on, without a short repeating pattern, so lost or doubled pieces
    // would show.
    for (int i = 0; text.size() < 6000; ++i) text += "," + std::to_string(i * i % 977);
    for (std::size_t length = 256; length < text.size(); length += 3)
        expected.push_back(text.substr(0, length));
    const ScriptedServer server({ScriptedServer::Accepting([&](WebSocket& webSocket) {
        for (std::size_t i = 1; i < expected.size(); ++i) webSocket.write(net::buffer(expected[i]));
        // Waits until the client closes. If the script ended here, the server would drop the
        // connection and the client could report a further event.
        ScriptedServer::Read(webSocket);
    })});
    Connect(server.Url());
    WaitFor(expected.size());
    // Compares without EXPECT_EQ, which would print long lists of long texts on failure.
    EXPECT_TRUE(events == expected) << events.size() << " of " << expected.size() << ", then "
                                    << events.back();
    client->Close();
}

TEST_F(ClientTest, RefusedConnectionReportsHttpStatus) {
    const ScriptedServer server({[](tcp::socket& socket) {
        net::streambuf request;
        net::read_until(socket, request, "\r\n\r\n");
        net::write(socket, net::buffer(std::string("HTTP/1.1 502 Bad Gateway\r\nContent-Length: 0\r\n\r\n")));
    }});
    Connect(server.Url());
    // A message that is still waiting when the connection is refused is dropped without an event
    // of its own.
    client->SendBinary("never sent");
    WaitFor(1);
    StepFor(std::chrono::milliseconds(50));
    EXPECT_EQ(events, Lines{"failed"});
    EXPECT_EQ(client->StatusCode(), 502);
}

TEST_F(ClientTest, RetriesWhenServerDoesNotRespond) {
    // The first script ends at once, so the server closes the connection without a response. The
    // second one serves the next attempt, and the failed attempt must not show up as an event.
    const ScriptedServer server({[](tcp::socket&) {}, ScriptedServer::Accepting(ScriptedServer::Echo)});
    Connect(server.Url());
    WaitFor(1);
    EXPECT_EQ(events, Lines{"opened"});
    EXPECT_TRUE(HasLogged("(WebSocket) trying again"));
    client->Close();
}

TEST_F(ClientTest, PendingMessagesArriveBeforeCloseCallback) {
    const ScriptedServer server({ScriptedServer::Accepting([](WebSocket& webSocket) {
        // Processing this message takes a while, so the close frame can arrive before the main
        // thread has handled both messages. "closed" must still come last.
        webSocket.write(net::buffer(std::string(5'000'000, 'a')));
        webSocket.write(net::buffer(std::string("update required")));
        webSocket.close({websocket::close_code::going_away, "bye"});
    })});
    Connect(server.Url());
    WaitFor(4);
    ASSERT_EQ(events.size(), 4u);
    EXPECT_EQ(events[2], "update required");
    EXPECT_EQ(events[3], "closed");
    EXPECT_TRUE(HasLogged("on closed - code: 1001 message: bye"));
}

TEST_F(ClientTest, CanBeDestroyedInsideItsCallbacks) {
    const ScriptedServer server(
        {ScriptedServer::Accepting(ScriptedServer::Echo),
         ScriptedServer::Accepting([](WebSocket& webSocket) { webSocket.close({}); })});
    // Destroys the client while one of its callbacks is running. The last line uses the test
    // alone, so it doesn't depend on the client any more.
    const Client::Callback release = [this] {
        client->Close();
        client.reset();
        events.emplace_back("released");
    };
    Make(server.Url());
    client->Connect(release, Record("closed"), Record("failed"));
    client->SendText("never sent");
    WaitFor(1);
    Make(server.Url());
    // The callback for opening may be null, in which case the opening isn't reported.
    client->Connect(nullptr, release, Record("failed"));
    WaitFor(2);
    Connect(server.Url());
    // Here the client is destroyed without Close while it is still connecting, and no event may
    // follow.
    client.reset();
    StepFor(std::chrono::milliseconds(50));
    EXPECT_EQ(events, (Lines{"released", "released"}));
}

TEST_F(ClientTest, SurvivesInvalidAndOversizedFrames) {
    // Writes the bytes below the WebSocket layer, which would not produce such frames itself.
    const auto sendRaw = [](std::string frame) {
        return ScriptedServer::Accepting([frame = std::move(frame)](WebSocket& webSocket) {
            net::write(webSocket.next_layer(), net::buffer(frame));
            ScriptedServer::Read(webSocket);
        });
    };
    // Doesn't close the connection before the client does.
    const auto sendRawAndStay = [](std::string frame) {
        return ScriptedServer::Accepting([frame = std::move(frame)](WebSocket& webSocket) {
            net::write(webSocket.next_layer(), net::buffer(frame));
            std::string answer(1000, '\0');
            // Far fewer than 1000 bytes come, so this waits for the client to disconnect and,
            // unlike a WebSocket read, doesn't answer its close frame.
            net::read(webSocket.next_layer(), net::buffer(answer));
        });
    };
    // "\x88\x02\x03\xE8" is a close frame with the code 0x03E8 = 1000, and "\x8F" has a reserved
    // opcode. "\x82\x7F" and eight more bytes announce 2^63 - 1 bytes. C3 28 is invalid UTF-8: it
    // ends the connection in a text frame (81), but in a binary frame (82) the byte C3 arrives as
    // "|".
    const struct {
        ScriptedServer::Script script;
        Lines events;
        const char* log;
    } CASES[] = {
        {sendRawAndStay("\x88\x02\x03\xE8"), {"opened", "closed"}, "code: 1000"},
        {sendRawAndStay("\x8F\x01x"), {"opened", "failed"}, "connection lost"},
        {sendRaw("\x82\x7F\x7F\xFF\xFF\xFF\xFF\xFF\xFF\xFF"), {"opened", "failed"}, "limit"},
        {ScriptedServer::Accepting([](WebSocket& webSocket) {
             // Really sends 40 MiB, while the case before merely announces too much.
             webSocket.write(net::buffer(std::string(40 << 20, 'a')));
             ScriptedServer::Read(webSocket);
         }),
         {"opened", "failed"},
         "limit"},
        {sendRaw("\x81\x02\xC3\x28"), {"opened", "failed"}, "connection lost"},
        {sendRaw("\x82\x02\xC3\x28"), {"opened", "|("}, "not valid UTF-8"},
    };
    for (const auto& [script, expected, log] : CASES) {
        const ScriptedServer server({script});
        events.clear();
        Connect(server.Url());
        WaitFor(expected.size());
        // Must come before the server is destroyed, because its destructor waits for the script,
        // and the script waits for the client to leave.
        client->Close();
        EXPECT_EQ(events, expected);
        EXPECT_TRUE(HasLogged(log)) << log;
    }
}

TEST_F(ClientTest, StopsReadingWhileTooMuchDataIsUnprocessed) {
    constexpr int FRAMES = 30;
    std::atomic<int> sent = 0;
    const ScriptedServer server({ScriptedServer::Accepting([&](WebSocket& webSocket) {
        // Compressed, a frame of equal letters would be tiny, and the 30 frames of 4 MiB would fit
        // into the buffers.
        webSocket.compress(false);
        const std::string frame(4 << 20, 'a');
        for (; sent < FRAMES; ++sent) webSocket.write(net::buffer(frame));
        ScriptedServer::Read(webSocket);
    })});
    Connect(server.Url());
    WaitFor(1);
    // The main thread doesn't process any frames now, so the server gets stuck.
    for (int before = -1; before != sent;) {
        // The loop ends when no frame was sent for half a second. It starts with -1, so it waits
        // at least once.
        before = sent;
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
    }
    EXPECT_LT(sent, FRAMES);
    client->Close();
    StepFor(std::chrono::milliseconds(50));
}

TEST_F(ClientTest, SilentServerFailsConnectionOnlyWithPings) {
    const ScriptedServer server({ScriptedServer::Accepting(ScriptedServer::Echo),
                                 ScriptedServer::Accepting([](WebSocket& webSocket) {
                                     // Read below the WebSocket layer, which would respond to pings.
                                     std::string bytes(1 << 20, '\0');
                                     // These bytes never come, so the server stays silent until
                                     // the client gives up.
                                     net::read(webSocket.next_layer(), net::buffer(bytes));
                                 }),
                                 ScriptedServer::Accepting([](WebSocket& webSocket) {
                                     // The header announces four bytes, and one follows every 600
                                     // ms. The whole message takes 1.8 seconds, more than the
                                     // limit of one second, but no single pause does.
                                     for (const char* piece : {"\x82\x04s", "l", "o", "w"}) {
                                         net::write(webSocket.next_layer(), net::buffer(std::string(piece)));
                                         std::this_thread::sleep_for(std::chrono::milliseconds(600));
                                     }
                                 })});
    ConnectionConfig config{.closeAfterNoMessageSec = 1};
    Connect(server.Url(), config);
    WaitFor(1);
    // Waits well beyond the limit of one second. Without pings, a silent server is no reason to
    // end the connection.
    StepFor(std::chrono::milliseconds(2500));
    EXPECT_EQ(events, Lines{"opened"});
    client->Close();

    events.clear();
    config.startPingThread = true;
    Connect(server.Url(), config);
    WaitFor(2);
    EXPECT_EQ(events, (Lines{"opened", "failed"}));

    events.clear();
    Connect(server.Url(), config);
    WaitFor(2);
    EXPECT_EQ(events, (Lines{"opened", "slow"})) << "receiving a long message slowly isn't silence";
    client->Close();
}

TEST_F(ClientTest, RejectsUntrustedAndMismatchedCertificates) {
    const Certificate good("localhost");
    const Certificate unknown("localhost");
    const Certificate other("other.example");
    good.Trust();
    // The server has one script, so nobody would serve a second attempt.
    const ConnectionConfig config{.maxRetries = 0};
    // Both certificates are for the right host, but they have different keys and just the first is
    // in the trusted file. 404 shows that the handshake succeeded, 0 that there was no HTTP
    // response.
    for (const auto& [certificate, status] : {std::pair(&good, 404), std::pair(&unknown, 0)}) {
        const ScriptedServer server({certificate->Serve()});
        events.clear();
        Connect(server.Url("wss"), config);
        WaitFor(1);
        EXPECT_EQ(events, Lines{"failed"});
        EXPECT_EQ(client->StatusCode(), status);
    }
    // This certificate is now trusted but names another host than the URL, which must be enough to
    // reject it.
    other.Trust();
    const ScriptedServer server({other.Serve()});
    events.clear();
    Connect(server.Url("wss"), config);
    WaitFor(1);
    EXPECT_EQ(client->StatusCode(), 0);
    EXPECT_TRUE(HasLogged("no secure connection: certificate verify failed"));
}

}  // namespace
}  // namespace framework
