#pragma once

#include <cstdint>

/// What the panels of boss events are opened with. An event is named by its id in the battle log.
namespace client {

struct BossEventPanelConfig {
    std::int64_t bossEventId = 0;
};

struct BossEventRankingPanelConfig {
    std::int64_t bossEventId = 0;
};

}  // namespace client
