#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildFigure.h"
#include "framework/core/Listens.h"

namespace game::model {
class Guilds;
class Player;
}  // namespace game::model

namespace client {

/// Shows the banner of the player's own guild, and nothing for players without one.
class PlayerGuildBanner final : public engine::Component,
                                public framework::Listens<game::model::Player, game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<PlayerGuildBanner>& d);

    void OnEvent(const game::model::Player&) override { Refresh(); }
    void OnEvent(const game::model::Guilds&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();

    // One of them is enough.
    engine::Ref<GuildFigure> _guildBannerAnimated;
    engine::Ref<GuildBanner> _guildBanner;
};

}  // namespace client
