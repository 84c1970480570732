#pragma once

#include "client/banners/DrovikBanner.h"
#include "client/banners/GuildBannerAnimated.h"

namespace game::model {
class Guild;
}

namespace client {

/// A guild's banner in the style of the game's variant: waving cloth or a coloured icon.
class GuildFigure final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildFigure>& d) {
        d.RequiredFields<&GuildFigure::_guildBanner, &GuildFigure::_drovikBanner>();
    }

    /// Does nothing if `look` is null.
    void Setup(const game::model::IGuildBannerLook* look) {
        _guildBanner->Setup(look, true);
        _drovikBanner->Setup(look);
    }
    /// Hides the figure if the guild's banner isn't known.
    void ShowGuild(const game::model::Guild* guild);

private:
    engine::Ref<GuildBannerAnimated> _guildBanner;
    engine::Ref<DrovikBanner> _drovikBanner;
};

}  // namespace client
