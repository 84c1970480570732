#pragma once

#include <cstdint>
#include <memory>
#include <variant>

namespace game::model {
class Gift;
}

namespace client {

/// For a toast about a gift, or about an attack on the player, which the server also sends as a gift.
struct NotificationSlotGiftConfig {
    std::shared_ptr<const game::model::Gift> gift;
};

/// For a toast about a line that a guild has won. The scores are those of the whole battle, with the player's
/// guild first.
struct NotificationSlotBattleConfig {
    std::int64_t battleId = 0;
    std::int64_t guildId = 0;
    /// The number of the line, counted from 1.
    std::int32_t outpost = 0;
    std::int64_t score1 = 0;
    std::int64_t score2 = 0;
    /// Whether the player's guild has won the line.
    bool won = false;
};

using NotificationSlotConfig = std::variant<NotificationSlotGiftConfig, NotificationSlotBattleConfig>;

}  // namespace client
