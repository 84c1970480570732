#pragma once

#include <vector>

#include "engine/data/Descriptor.h"
#include "engine/render/Texture.h"

namespace client {

/// A shape or a colour that can be chosen for a guild's banner.
struct GuildBannerLookItem {
    static void Describe(engine::Descriptor<GuildBannerLookItem>& d);

    /// The picture in the editor. In the game's second variant, also the one on the banner.
    engine::SpritePtr icon;
    /// The picture on the banner in the game's first variant.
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

/// Everything that can be chosen for a guild's banner in the game's first variant. The ids in a banner's look
/// are indices in these lists.
struct GuildBannerLookSettings {
    static void Describe(engine::Descriptor<GuildBannerLookSettings>& d);

    /// Both return null if the index is out of range.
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

/// The choices in the game's second variant, whose banners are coloured icons.
struct DrovikBannerLookSettings {
    static void Describe(engine::Descriptor<DrovikBannerLookSettings>& d);

    static const GuildBannerLookItem* GetItem(const GuildBannerLookItems& list, int index) {
        return GuildBannerLookSettings::GetItem(list, index);
    }

    GuildBannerLookItems icons;
    GuildBannerLookItems colors;
};

}  // namespace client
