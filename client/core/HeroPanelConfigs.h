#pragma once

#include <cstdint>

namespace client {

/// What the panels about a single player are opened with.
struct HeroPreviewPanelConfig {
    std::int64_t heroId = 0;
};

struct HeroHistoryPanelConfig {
    std::int64_t heroId = 0;
};

}  // namespace client
