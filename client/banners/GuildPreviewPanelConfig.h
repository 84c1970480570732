#pragma once

#include <cstdint>

namespace client {

/// What the panel is opened with that shows a guild. Every banner leads there.
struct GuildPreviewPanelConfig {
    std::int64_t guildId = 0;
    bool showJoinButton = false;
};

}  // namespace client
