/*
 * Shows the player's guild in the animated figure if that one is set, and otherwise in the plain
 * banner.
 */
#include "client/banners/PlayerGuildBanner.h"

#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"

namespace client {

void PlayerGuildBanner::Describe(engine::Descriptor<PlayerGuildBanner>& d) {
    d.Fields<&PlayerGuildBanner::_guildBannerAnimated, &PlayerGuildBanner::_guildBanner>();
}

void PlayerGuildBanner::Refresh() {
    const std::int64_t id = MyGuildId();
    const auto guild = FindGuild(id);
    if (_guildBannerAnimated) {
        _guildBannerAnimated->ShowGuild(guild.get());
    } else if (_guildBanner) {
        _guildBanner->Setup(id);
        // `ShowGuild` hides the animated figure itself, whereas the plain banner has to be hidden
        // here.
        _guildBanner->Owner().SetActive(guild != nullptr);
    }
}

}  // namespace client
