#pragma once

#include <cstdint>

namespace client {

/// The line that the battle screen opens.
struct BattlePanelConfig {
    std::int64_t battleId = 0;
    /// Counted from 0.
    std::int32_t line = -1;
    /// Whether the player only watches the line and can't play.
    bool isPreview = false;
};

}  // namespace client
