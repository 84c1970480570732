#pragma once

#include <cstdint>

/// Configurations of the panels about boss events. `bossEventId` is the event's id in the battle log.
namespace client {

struct BossEventPanelConfig {
    std::int64_t bossEventId = 0;
};

struct BossEventRankingPanelConfig {
    std::int64_t bossEventId = 0;
};

}  // namespace client
