#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildFigure.h"
#include "client/core/Refreshed.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"

namespace client {

/// Shows the banner of the player's guild, or nothing if the player has none.
class PlayerGuildBanner final : public Refreshed<game::model::Player, game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<PlayerGuildBanner>& d);

    void Refresh() override;

private:
    // Only one of these is needed.
    engine::Ref<GuildFigure> _guildBannerAnimated;
    engine::Ref<GuildBanner> _guildBanner;
};

}  // namespace client
