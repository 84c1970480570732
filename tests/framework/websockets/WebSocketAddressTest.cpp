/*
 * Parses each URL of a table and formats the result again, which shows both what is refused and
 * how valid addresses are normalised.
 */
#include "platform/websocket/WebSocketAddress.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

TEST(WebSocketAddress, ParsesOnlyValidAddresses) {
    // An empty path becomes "/", and the fragment and the scheme's default port disappear. Ports 0
    // and 65536 lie just outside the valid range.
    const struct {
        const char* url;
        /// The address after parsing and formatting it; null if `url` is invalid.
        const char* address;
    } CASES[] = {
        {"ws://game.example", "ws://game.example/"},
        {"wss://game.example:443/a?b=c#d", "wss://game.example/a?b=c"},
        {"ws://127.0.0.1:8080?x", "ws://127.0.0.1:8080/?x"},
        {"wss://[::1]:9/", "wss://[::1]:9/"},
        {"", nullptr},
        {"http://game.example", nullptr},
        {"ws://", nullptr},
        {"ws://:80", nullptr},
        {"ws://host:0", nullptr},
        {"ws://host:65536", nullptr},
        {"ws://user@host", nullptr},
        {"ws://[::1", nullptr},
        {"ws://[::1]x", nullptr},
        {"ws://host/\r\nX: y", nullptr},
    };
    for (const auto& [url, expected] : CASES) {
        const auto address = WebSocketAddress::Parse(url);
        // "none" represents a missing address on both sides, as a null pointer can't be compared
        // as a string.
        EXPECT_EQ(address ? address->ToString() : "none", expected ? expected : "none") << url;
    }
}

}  // namespace
}  // namespace platform
