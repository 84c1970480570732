#pragma once

#include <cstdint>
#include <vector>

#include "engine/data/Template.h"
#include "engine/motion/tween/Ease.h"

namespace client {

/// How one kind of currency flies into its counter. Lengths are canvas units.
struct CurrencyAnimationSettings {
    struct Range {
        static void Describe(engine::Descriptor<Range>& d);

        /// Up to so much of the currency.
        std::int64_t amount = 0;
        std::int64_t spawnCount = 0;
    };

    static void Describe(engine::Descriptor<CurrencyAnimationSettings>& d);

    /// From the smallest amount to the largest. Up to the first one each unit has an icon of its own.
    std::vector<Range> ranges;

    engine::TemplatePtr spawnTemplate;
    /// How far an icon leaps out of the place where it appears.
    float spawnRadiusMin = 36;
    float spawnRadiusMax = 84;
    float spawnDuration = 0.2f;
    engine::Easing spawnEasing = engine::Ease::OutBack;
    /// Icons in a second.
    float spawnRate = 28;

    /// How long an icon stays before it flies to the counter.
    float collectDelay = 0;
    float collectDuration = 0.45f;
    engine::Easing collectEasing = engine::Ease::InQuad;
    /// How far the way may bend to a side.
    float collectDeviation = 90;
};

}  // namespace client
