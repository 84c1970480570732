#pragma once

#include "engine/data/Template.h"
#include "engine/stage/SpriteLibrary.h"

namespace client {

/// An item for a hero's look: hair, armour, a weapon, a colour and so on. Each kind only sets the fields that
/// it needs. Not used: figures load sprite libraries and templates directly.
struct HeroLookItem {
    static void Describe(engine::Descriptor<HeroLookItem>& d) {
        d.Fields<&HeroLookItem::icon, &HeroLookItem::spriteAsset, &HeroLookItem::gameObject,
                 &HeroLookItem::color1, &HeroLookItem::color2>();
    }

    engine::SpritePtr icon;
    engine::SpriteLibraryPtr spriteAsset;
    /// For items that need more than pictures, such as weapons.
    engine::TemplatePtr gameObject;
    engine::Color color1;
    engine::Color color2;
};

}  // namespace client
