#pragma once

#include <cstdint>

namespace client {

/// The line that the battle screen opens.
struct BattlePanelConfig {
    std::int64_t battleId = 0;
    /// Counted from 0.
    std::int32_t line = -1;
    /// Whether the line opens as a popup in which the player can only watch.
    bool isPreview = false;
};

}  // namespace client
