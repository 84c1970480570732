#pragma once

#include <cstdint>

/// What the panels around guilds are opened with.
namespace client {

struct GuildPanelConfig {
    /// 0 when the player has no guild.
    std::int64_t guildId = 0;
};

}  // namespace client
