#pragma once

#include <cstdint>
#include <memory>
#include <variant>

namespace game::model {
class Gift;
}

namespace client {

/// What one toast tells.
struct NotificationSlotGiftConfig {
    std::shared_ptr<const game::model::Gift> gift;
};

/// A guild has won a line. The scores are those of the whole battle, the player's guild first.
struct NotificationSlotBattleConfig {
    std::int64_t battleId = 0;
    std::int64_t guildId = 0;
    /// The number of the line.
    std::int32_t outpost = 0;
    std::int64_t score1 = 0;
    std::int64_t score2 = 0;
    /// Whether it was the player's guild.
    bool won = false;
};

using NotificationSlotConfig = std::variant<NotificationSlotGiftConfig, NotificationSlotBattleConfig>;

}  // namespace client
