#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

/// Where a WebSocket server listens, such as wss://game.example:443/socket.
struct WebSocketAddress {
    /// Nothing when the text is no ws or wss address.
    static std::optional<WebSocketAddress> Parse(std::string_view url);

    std::string ToString() const;
    /// With the port only where it isn't the usual one.
    std::string HostAndPort() const;

    bool isSecure = false;
    /// An IPv6 address stands without its brackets.
    std::string host;
    std::string port;
    /// Path and query.
    std::string target;
};

}  // namespace platform
