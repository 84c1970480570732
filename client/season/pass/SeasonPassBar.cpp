/*
 * Sizes the foreground of a progress bar in proportion to its background: from 100 to 300, 150
 * points fill a quarter of the section.
 */
#include "client/season/pass/SeasonPassBar.h"

#include <algorithm>

#include "engine/core/Node.h"

namespace client {

void FillBar(const engine::Node& background, engine::Node& foreground, std::int32_t from, std::int32_t to,
             std::int32_t points, float share) {
    // The lower limit of 1 prevents a division by zero if both ends are equal. The section is then
    // empty up to that value and full above it.
    const float fill = static_cast<float>(points - from) / static_cast<float>(std::max(1, to - from));
    foreground.SetSize(1, background.Size().y * std::clamp(fill, 0.0f, 1.0f) * share);
}

}  // namespace client
