#pragma once

#include <cstdint>
#include <functional>
#include <memory>

namespace game::model {
class Gift;
}

/// What the panels of boss events are opened with. An event is named by its id in the battle log.
namespace client {

struct BossEventPanelConfig {
    std::int64_t bossEventId = 0;
};

struct BossEventRankingPanelConfig {
    std::int64_t bossEventId = 0;
};

struct BossEventRewardPanelConfig {
    std::shared_ptr<const game::model::Gift> gift;
    std::function<void()> onClose;
};

}  // namespace client
