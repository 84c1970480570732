/*
 * Draws a guild's look as a flag with an icon and a crown of three images. Setup looks up each id
 * in the settings and sets every piece anew, with null or a default colour for an unknown id, so
 * nothing remains of a look shown before.
 */
#include "client/banners/GuildBannerAnimated.h"

#include "game/model/GuildBannerLook.h"

namespace client {
namespace {

void ShowPiece(engine::Image& image, const engine::SpritePtr& piece) {
    image.SetSprite(piece);
    image.SetEnabled(piece != nullptr);
}

// Takes the texture, not the icon, which is the picture for the editor.
engine::SpritePtr TextureOf(const GuildBannerLookItems& list, int id) {
    const GuildBannerLookItem* const item = GuildBannerLookSettings::GetItem(list, id);
    return item ? item->texture : nullptr;
}

engine::Color ColorOf(const GuildBannerLookItems& list, int id) {
    const GuildBannerLookItem* const item = GuildBannerLookSettings::GetItem(list, id);
    return item ? item->color : engine::Color();
}

}  // namespace

void GuildBannerAnimated::Describe(engine::Descriptor<GuildBannerAnimated>& d) {
    d.RequiredFields<&GuildBannerAnimated::_crownTop, &GuildBannerAnimated::_crownLeft,
                     &GuildBannerAnimated::_crownRight, &GuildBannerAnimated::_flag,
                     &GuildBannerAnimated::_settings>();
}

void GuildBannerAnimated::Setup(const game::model::IGuildBannerLook* look, bool animate) {
    if (!look) return;
    // Its sprites are all null, so an unknown crown id hides the three pieces through the same
    // calls that show them.
    static const GuildBannerCrownSetting NO_CROWN;
    const GuildBannerCrownSetting* const crown = _settings->GetCrown(look->CrownId());
    const GuildBannerCrownSetting& pieces = crown ? *crown : NO_CROWN;
    ShowPiece(*_crownTop, pieces.crownTop);
    ShowPiece(*_crownLeft, pieces.crownLeft);
    ShowPiece(*_crownRight, pieces.crownRight);

    _flag->SetFlag(TextureOf(_settings->flags, look->FlagId()));
    // The two colours come from separate lists, so the same id can mean a different colour in
    // each.
    _flag->SetFlagDye(engine::Dye{ColorOf(_settings->flag1Colors, look->FlagColorId()),
                                  ColorOf(_settings->flag2Colors, look->FlagColor2Id())});
    _flag->SetIcon(TextureOf(_settings->icons, look->IconId()));
    _flag->SetIconColor(ColorOf(_settings->iconColors, look->IconColorId()));
    // Set in both cases, so that a flag that was waving before stops when animate is false.
    _flag->SetWaving(animate);
}

}  // namespace client
