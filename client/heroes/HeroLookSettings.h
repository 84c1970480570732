#pragma once

#include "engine/data/Template.h"
#include "engine/stage/SpriteLibrary.h"

namespace client {

/// The default parts of a figure. They are used if its look names no item, or one that can't be loaded.
struct HeroLookSettings {
    static void Describe(engine::Descriptor<HeroLookSettings>& d) {
        d.RequiredFields<&HeroLookSettings::defaultArmor, &HeroLookSettings::defaultHair,
                         &HeroLookSettings::defaultEyes, &HeroLookSettings::defaultFaceAdd>();
        d.Fields<&HeroLookSettings::defaultWeapon, &HeroLookSettings::defaultSkinColor1,
                 &HeroLookSettings::defaultSkinColor2, &HeroLookSettings::defaultHairColor,
                 &HeroLookSettings::defaultFaceAddColor>();
    }

    engine::SpriteLibraryPtr defaultArmor;
    engine::SpriteLibraryPtr defaultHair;
    engine::SpriteLibraryPtr defaultEyes;
    engine::SpriteLibraryPtr defaultFaceAdd;
    engine::TemplatePtr defaultWeapon;
    /// The skin's colour in the light; `defaultSkinColor2` is for the shade.
    engine::Color defaultSkinColor1;
    engine::Color defaultSkinColor2;
    engine::Color defaultHairColor;
    engine::Color defaultFaceAddColor;
};

}  // namespace client
