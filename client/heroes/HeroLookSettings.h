#pragma once

#include "engine/data/Template.h"
#include "engine/stage/SpriteLibrary.h"

namespace client {

/// What a figure wears where its look names nothing, or nothing that can be had.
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
    /// Where light falls, and in the shade.
    engine::Color defaultSkinColor1;
    engine::Color defaultSkinColor2;
    engine::Color defaultHairColor;
    engine::Color defaultFaceAddColor;
};

}  // namespace client
