/*
 * Adds the components that show country flags, guild banners and other facts about guilds to the
 * type registry, together with the settings they draw from.
 */
#include "client/core/Registration.h"

#include "client/banners/BannerLookSettings.h"
#include "client/banners/CountryFlagImage.h"
#include "client/banners/CountryFlags.h"
#include "client/banners/GuildBannerRenderer.h"
#include "client/banners/GuildFigure.h"
#include "client/banners/GuildLabels.h"
#include "client/banners/PlayerGuildBanner.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterBanners(engine::TypeRegistry& types) {
    types.Add<CountryFlags, CountryFlagImage>();
    types.Add<GuildBannerLooks, GuildBannerRenderer, GuildBannerAnimated, DrovikBanner, GuildFigure>();
    types.Add<GuildBanner, PlayerGuildBanner, GuildCountryFlag, GuildPower>();
    // The settings aren't components but shared data, which DrovikBanner, for example, holds
    // through a shared pointer, so they are added as assets.
    types.AddAssets<GuildBannerLookSettings, DrovikBannerLookSettings>();
}

}  // namespace client
