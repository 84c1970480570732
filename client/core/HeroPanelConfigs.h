#pragma once

#include <cstdint>

namespace client {

/// Configurations of the panels about a single player.
struct HeroPreviewPanelConfig {
    std::int64_t heroId = 0;
};

struct HeroHistoryPanelConfig {
    std::int64_t heroId = 0;
};

}  // namespace client
