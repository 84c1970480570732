#pragma once

#include <cstdint>
#include <vector>

#include "engine/data/Template.h"
#include "engine/motion/tween/Ease.h"

namespace client {

/// How the icons of one currency fly into its counter. Lengths are in canvas units, times in seconds.
struct CurrencyAnimationSettings {
    struct Range {
        static void Describe(engine::Descriptor<Range>& d);

        /// The largest amount of the currency for which this range is used.
        std::int64_t amount = 0;
        std::int64_t spawnCount = 0;
    };

    static void Describe(engine::Descriptor<CurrencyAnimationSettings>& d);

    /// In ascending order; the last range also covers larger amounts. Amounts up to that of the first range
    /// get one icon for each unit.
    std::vector<Range> ranges;

    engine::TemplatePtr spawnTemplate;
    /// How far an icon jumps away from its starting point.
    float spawnRadiusMin = 36;
    float spawnRadiusMax = 84;
    float spawnDuration = 0.2f;
    engine::Easing spawnEasing = engine::Ease::OutBack;
    /// How many icons appear per second.
    float spawnRate = 28;

    /// How long an icon waits before it flies to the counter.
    float collectDelay = 0;
    float collectDuration = 0.45f;
    engine::Easing collectEasing = engine::Ease::InQuad;
    /// How far the middle of the flight path may be moved to the side.
    float collectDeviation = 90;
};

}  // namespace client
