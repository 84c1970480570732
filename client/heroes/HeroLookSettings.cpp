/*
 * Registers the fields of a look item and of the default look by name, so that the engine can fill
 * them in.
 */
#include "client/heroes/HeroLookSettings.h"

namespace client {

void HeroLookItem::Describe(engine::Descriptor<HeroLookItem>& d) {
    d.Fields<&HeroLookItem::icon, &HeroLookItem::spriteAsset, &HeroLookItem::gameObject,
             &HeroLookItem::color1, &HeroLookItem::color2>();
}

void HeroLookSettings::Describe(engine::Descriptor<HeroLookSettings>& d) {
    // Registered with Fields, not RequiredFields, so code that reads a default should be ready for
    // one that isn't set.
    d.Fields<&HeroLookSettings::defaultArmor, &HeroLookSettings::defaultHair,
             &HeroLookSettings::defaultFaceAdd, &HeroLookSettings::defaultEyes,
             &HeroLookSettings::defaultHairColor, &HeroLookSettings::defaultFaceAddColor,
             &HeroLookSettings::defaultSkinColor1, &HeroLookSettings::defaultSkinColor2,
             &HeroLookSettings::defaultWeapon>();
}

}  // namespace client
