#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

/// The address of a WebSocket server, such as wss://game.example:443/socket.
struct WebSocketAddress {
    /// Returns nothing if `url` isn't a valid ws or wss address.
    static std::optional<WebSocketAddress> Parse(std::string_view url);

    std::string ToString() const;
    /// Contains the port only if it isn't the default one.
    std::string HostAndPort() const;

    bool isSecure = false;
    /// An IPv6 address is stored without its brackets.
    std::string host;
    std::string port;
    /// Path and query.
    std::string target;
};

}  // namespace platform
