#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <functional>
#include <string>
#include <thread>
#include <vector>

#include "platform/websocket/MessageBuffer.h"

namespace framework {

namespace net = boost::asio;
namespace websocket = boost::beast::websocket;
using net::ip::tcp;

/// Runs its scripts one after another, each for the next client that connects, and closes the connection when
/// the script ends.
class ScriptedServer {
public:
    using Script = std::function<void(tcp::socket&)>;
    using WebSocket = websocket::stream<tcp::socket&>;

    explicit ScriptedServer(std::vector<Script> scripts)
        : _thread([this, scripts = std::move(scripts)] {
              for (const Script& script : scripts) {
                  tcp::socket socket(_context);
                  boost::system::error_code error;
                  _acceptor.accept(socket, error);
                  if (error) return;
                  try {
                      script(socket);
                  } catch (const boost::system::system_error&) {
                      // The client has disconnected in the middle of the script.
                  }
              }
          }) {}
    ~ScriptedServer() {
        // Connect once, in case the thread is still waiting for a client.
        boost::system::error_code error;
        tcp::socket(_context).connect(_acceptor.local_endpoint(), error);
        _thread.join();
    }

    std::string Url(std::string_view scheme = "ws") const {
        return std::string(scheme) + "://localhost:" + std::to_string(_acceptor.local_endpoint().port());
    }

    /// Returns a script that accepts the WebSocket connection and then calls `talk`.
    static Script Accepting(std::function<void(WebSocket&)> talk) {
        return [talk = std::move(talk)](tcp::socket& socket) {
            WebSocket webSocket(socket);
            websocket::permessage_deflate deflate;
            deflate.server_enable = true;
            webSocket.set_option(deflate);
            webSocket.accept();
            talk(webSocket);
        };
    }
    static std::string Read(WebSocket& webSocket) {
        platform::MessageBuffer buffer;
        webSocket.read(buffer);
        return boost::beast::buffers_to_string(buffer.data());
    }
    /// Sends every message back until the client disconnects.
    static void Echo(WebSocket& webSocket) {
        while (true) {
            const std::string message = Read(webSocket);
            webSocket.text(webSocket.got_text());
            webSocket.write(net::buffer(message));
        }
    }

private:
    net::io_context _context;
    tcp::acceptor _acceptor{_context, tcp::endpoint(net::ip::make_address("127.0.0.1"), 0)};
    std::thread _thread;
};

}  // namespace framework
