#pragma once

#include <cstdint>
#include <optional>

/// What the panels around guilds are opened with.
namespace client {

struct GuildPanelConfig {
    /// 0 when the player has no guild.
    std::int64_t guildId = 0;
};

/// For the panel that shows a guild. Every banner leads there.
struct GuildPreviewPanelConfig {
    std::int64_t guildId = 0;
    bool showJoinButton = false;
};

struct GuildJoinPanelConfig {
    std::int64_t guildId = 0;
    /// The invitation that the player accepts, if any.
    std::optional<std::int64_t> invitationId;
};

}  // namespace client
