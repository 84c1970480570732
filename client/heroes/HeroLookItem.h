#pragma once

#include "engine/data/Template.h"
#include "engine/stage/SpriteLibrary.h"

namespace client {

/// One thing to choose for a hero: hair, armour, a weapon, a colour and so on. Each kind uses what it needs.
struct HeroLookItem {
    static void Describe(engine::Descriptor<HeroLookItem>& d) {
        d.Fields<&HeroLookItem::icon, &HeroLookItem::spriteAsset, &HeroLookItem::gameObject,
                 &HeroLookItem::color1, &HeroLookItem::color2>();
    }

    engine::SpritePtr icon;
    engine::SpriteLibraryPtr spriteAsset;
    /// For what is more than pictures, such as weapons.
    engine::TemplatePtr gameObject;
    engine::Color color1;
    engine::Color color2;
};

}  // namespace client
