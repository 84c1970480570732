/*
 * Draws a guild's look as one image, with the ids in the look as indices into the settings' lists
 * of icons and colours.
 */
#include "client/banners/DrovikBanner.h"

#include "game/model/GuildBannerLook.h"

namespace client {

void DrovikBanner::Describe(engine::Descriptor<DrovikBanner>& d) {
    d.RequiredFields<&DrovikBanner::_image, &DrovikBanner::_settings>();
}

void DrovikBanner::Setup(const game::model::IGuildBannerLook* look) {
    if (!look) return;
    const auto* const icon = DrovikBannerLookSettings::GetItem(_settings->icons, look->IconId());
    const auto* const color = DrovikBannerLookSettings::GetItem(_settings->colors, look->IconColorId());
    // An unknown icon hides the image, while an unknown colour only leads to the default colour.
    _image->SetSprite(icon ? icon->icon : nullptr);
    _image->SetEnabled(icon != nullptr);
    _image->SetColor(color ? color->color : engine::Color());
}

}  // namespace client
