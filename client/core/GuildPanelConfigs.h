#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

namespace game::model {
class IGuildBannerLook;
}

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

/// Also for the panel in which the guild master changes the guild.
struct GuildCreatePanelConfig {
    bool isEditMode = false;
    /// For a new guild. Who opens the panel gets the player's changes to it.
    std::shared_ptr<game::model::IGuildBannerLook> bannerLook;
    std::function<void()> onClose;
};

struct GuildBannerEditPanelConfig {
    /// Whether the banner is for a guild that doesn't exist yet.
    bool createGuildMode = false;
    /// The player's choices go into it at once: for an existing guild it is a copy.
    std::shared_ptr<game::model::IGuildBannerLook> bannerLook;
    std::function<void()> onClose;
};

struct GuildRecommendationPanelConfig {
    /// Whether the game has opened it, and not the player.
    bool openedAutomatically = false;
    std::function<void()> onClose;
};

}  // namespace client
