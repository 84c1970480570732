#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

namespace game::model {
class IGuildBannerLook;
}

/// Configurations of the panels about guilds.
namespace client {

struct GuildPanelConfig {
    /// 0 if the player has no guild.
    std::int64_t guildId = 0;
};

/// For the panel that presents any guild, for example after a tap on its banner.
struct GuildPreviewPanelConfig {
    std::int64_t guildId = 0;
    bool showJoinButton = false;
};

struct GuildJoinPanelConfig {
    std::int64_t guildId = 0;
    /// The invitation that the player accepts by joining, if any.
    std::optional<std::int64_t> invitationId;
};

/// For the panel in which players found a guild, and for the one in which the guild master changes its
/// settings.
struct GuildCreatePanelConfig {
    bool isEditMode = false;
    /// For a new guild. The panel edits this object, so its opener sees the changes.
    std::shared_ptr<game::model::IGuildBannerLook> bannerLook;
    std::function<void()> onClose;
};

struct GuildBannerEditPanelConfig {
    /// Whether the banner is for a guild that doesn't exist yet.
    bool createGuildMode = false;
    /// The panel edits this object directly, so pass a copy of an existing guild's banner.
    std::shared_ptr<game::model::IGuildBannerLook> bannerLook;
    std::function<void()> onClose;
};

struct GuildRecommendationPanelConfig {
    /// Whether the game has opened the panel, not the player.
    bool openedAutomatically = false;
    std::function<void()> onClose;
};

}  // namespace client
