#pragma once

#include <cstdlib>
#include <iterator>

#include "server/GameServer.h"

namespace tests {

/// Returns the response style for a test's server. The environment variable SERVER_RESPONSE_STYLE, such as
/// "StatusFirst", sets it for all tests that call this function. Otherwise it depends on the seed, which some
/// tests pass.
inline server::GameServer::ResponseStyle ChooseResponseStyle(std::uint32_t seed = 0) {
    using ResponseStyle = server::GameServer::ResponseStyle;
    if (const char* const name = std::getenv("SERVER_RESPONSE_STYLE"))
        return engine::EnumValue<ResponseStyle>(name).value();
    constexpr auto& STYLES = engine::EnumNames<ResponseStyle>::VALUES;
    // Shift the styles by one after each round. Otherwise each style would only occur with some of the other
    // things that depend on the seed.
    return STYLES[(seed + seed / std::size(STYLES)) % std::size(STYLES)].second;
}

}  // namespace tests
