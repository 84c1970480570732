#pragma once

#include <cstdint>

namespace client {

/// Which line of which battle the battle screen shows.
struct BattlePanelConfig {
    std::int64_t battleId = 0;
    /// Counted from 0.
    std::int32_t line = -1;
    /// To watch it from the battle's overview, not to play.
    bool isPreview = false;
};

}  // namespace client
