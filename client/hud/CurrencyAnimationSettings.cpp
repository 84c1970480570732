/*
 * Describes the settings that `CurrencyAnimator` reads, down to the single ranges of amounts.
 */
#include "client/hud/CurrencyAnimationSettings.h"

#include "engine/data/Descriptor.h"

namespace client {

void CurrencyAnimationSettings::Range::Describe(engine::Descriptor<Range>& d) {
    d.RequiredFields<&Range::amount, &Range::spawnCount>();
}

void CurrencyAnimationSettings::Describe(engine::Descriptor<CurrencyAnimationSettings>& d) {
    using Settings = CurrencyAnimationSettings;
    d.RequiredFields<&Settings::spawnTemplate>();
    // Only the template is required. Without ranges, `CurrencyAnimator::FixAmount` returns one
    // icon for any amount, and the other fields have defaults in the header.
    d.Fields<&Settings::ranges, &Settings::spawnRadiusMin, &Settings::spawnRadiusMax,
             &Settings::spawnDuration, &Settings::spawnEasing, &Settings::spawnRate, &Settings::collectDelay,
             &Settings::collectDuration, &Settings::collectEasing, &Settings::collectDeviation>();
}

}  // namespace client
