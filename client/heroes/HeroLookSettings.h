#pragma once

#include "engine/data/Template.h"
#include "engine/stage/SpriteLibrary.h"

namespace client {

/// One thing to choose for a hero: hair, armour, a weapon, a colour and so on. Each kind uses what it needs.
struct HeroLookItem {
    static void Describe(engine::Descriptor<HeroLookItem>& d);

    engine::SpritePtr icon;
    engine::SpriteLibraryPtr spriteAsset;
    /// For what is more than pictures, such as weapons.
    engine::TemplatePtr gameObject;
    engine::Color color1;
    engine::Color color2;
};

/// What a hero wears for whom nothing has been chosen.
struct HeroLookSettings {
    static void Describe(engine::Descriptor<HeroLookSettings>& d);

    engine::SpriteLibraryPtr defaultArmor;
    engine::SpriteLibraryPtr defaultHair;
    engine::SpriteLibraryPtr defaultFaceAdd;
    engine::SpriteLibraryPtr defaultEyes;
    engine::Color defaultHairColor;
    engine::Color defaultFaceAddColor;
    engine::Color defaultSkinColor1;
    engine::Color defaultSkinColor2;
    engine::TemplatePtr defaultWeapon;
};

}  // namespace client
