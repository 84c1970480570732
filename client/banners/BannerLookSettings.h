#pragma once

#include <vector>

#include "engine/data/Descriptor.h"
#include "engine/render/Texture.h"

namespace client {

/// One thing to choose for a guild's banner: a shape or a colour.
struct GuildBannerLookItem {
    static void Describe(engine::Descriptor<GuildBannerLookItem>& d);

    /// What the editor shows of it.
    engine::SpritePtr icon;
    /// What the banner is painted with.
    engine::SpritePtr texture;
    engine::Color color;
};

using GuildBannerLookItems = std::vector<GuildBannerLookItem>;

/// The pieces of a crown around a banner.
struct GuildBannerCrownSetting {
    static void Describe(engine::Descriptor<GuildBannerCrownSetting>& d);

    engine::SpritePtr crownTop;
    engine::SpritePtr crownLeft;
    engine::SpritePtr crownRight;
};

/// What guilds choose their banners from. The numbers in a banner's look are places in these lists.
struct GuildBannerLookSettings {
    static void Describe(engine::Descriptor<GuildBannerLookSettings>& d);

    /// Null for a number that the list doesn't have.
    static const GuildBannerLookItem* GetItem(const GuildBannerLookItems& list, int index);
    const GuildBannerCrownSetting* GetCrown(int crownIndex) const;

    GuildBannerLookItems flags;
    GuildBannerLookItems icons;
    GuildBannerLookItems flag1Colors;
    GuildBannerLookItems flag2Colors;
    GuildBannerLookItems iconColors;
    GuildBannerLookItems crownPreviews;
    std::vector<GuildBannerCrownSetting> crowns;
};

/// The same for the game's second variant, whose banners are an icon in a colour.
struct DrovikBannerLookSettings {
    static void Describe(engine::Descriptor<DrovikBannerLookSettings>& d);

    static const GuildBannerLookItem* GetItem(const GuildBannerLookItems& list, int index) {
        return GuildBannerLookSettings::GetItem(list, index);
    }

    GuildBannerLookItems icons;
    GuildBannerLookItems colors;
};

}  // namespace client
