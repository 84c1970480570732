/*
 * Splits a WebSocket URL into scheme, host, port and target, and joins these parts again. `Parse`
 * rejects bad input and fills in a missing port or slash, so `ToString` can simply concatenate the
 * parts.
 */
#include "platform/websocket/WebSocketAddress.h"

#include <algorithm>
#include <charconv>
#include <cstdint>

namespace platform {
namespace {

std::string_view UsualPort(bool isSecure) {
    return isSecure ? "443" : "80";
}

bool IsPort(std::string_view text) {
    std::uint16_t port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    // The whole text must be a number from 1 to 65535: "65536" gives a range error, and "80a"
    // stops before the end.
    return error == std::errc() && end == text.data() + text.size() && port > 0;
}

}  // namespace

std::optional<WebSocketAddress> WebSocketAddress::Parse(std::string_view url) {
    // Allow only visible ASCII characters: spaces and line breaks could change the HTTP request that contains
    // the address.
    if (!std::ranges::all_of(url, [](char c) { return c > ' ' && c < '\x7f'; })) return std::nullopt;

    WebSocketAddress address;
    if (url.starts_with("wss://")) {
        address.isSecure = true;
    } else if (!url.starts_with("ws://")) {
        return std::nullopt;
    }
    url.remove_prefix(address.isSecure ? 6 : 5);

    const std::size_t authorityEnd = std::min(url.find_first_of("/?#"), url.size());
    std::string_view host = url.substr(0, authorityEnd);
    const std::string_view target = url.substr(authorityEnd, url.find('#') - authorityEnd);
    // The request needs a path, so "?a=1" becomes "/?a=1" and an empty target becomes "/".
    address.target.assign(target.starts_with('/') ? "" : "/").append(target);

    std::string_view port = UsualPort(address.isSecure);
    // In "[::1]:8080", the search for the port's colon must start at the closing bracket, or it
    // would find one inside the address.
    const std::size_t hostEnd = host.starts_with('[') ? host.find(']') : 0;
    if (hostEnd == std::string_view::npos) return std::nullopt;
    if (const std::size_t colon = host.find(':', hostEnd); colon != std::string_view::npos) {
        port = host.substr(colon + 1);
        host = host.substr(0, colon);
    }
    if (host.starts_with('[')) {
        // Rejects text between the bracket and the port, as in "[::1]x:80".
        if (host.size() != hostEnd + 1) return std::nullopt;
        host = host.substr(1, hostEnd - 1);
    }
    if (host.empty() || host.find('@') != std::string_view::npos || !IsPort(port)) return std::nullopt;
    address.host = host;
    address.port = port;
    return address;
}

std::string WebSocketAddress::ToString() const {
    return (isSecure ? "wss://" : "ws://") + HostAndPort() + target;
}

std::string WebSocketAddress::HostAndPort() const {
    const std::string name = host.find(':') == std::string::npos ? host : '[' + host + ']';
    return port == UsualPort(isSecure) ? name : name + ':' + port;
}

}  // namespace platform
