#pragma once

#include <cstdint>
#include <functional>

#include "game/model/GiftDetails.h"

/// Configurations of the panels about a battle: its overview, its report and its rewards.
namespace client {

struct BattlePreviewPanelConfig {
    std::int64_t battleId = 0;
    /// Whether to register as an observer. The server sends updates of other guilds' battles only to their
    /// observers.
    bool addObserver = false;
    /// Whether the overview opens as a popup instead of a screen, as it does for battles that the player
    /// chooses in the season's calendar.
    bool isPreview = false;
};

struct BattleSummaryPanelConfig {
    /// The gift that contains the battle's report.
    std::int64_t giftId = 0;
};

struct BattleRewardsPanelConfig {
    std::function<void()> onClose;
    std::int64_t guildId1 = 0;
    std::int64_t guildId2 = 0;
    std::int64_t score1 = 0;
    std::int64_t score2 = 0;
    /// Contains null for everything that the player hasn't achieved.
    game::model::GiftDetails::Rewards rewards;
};

}  // namespace client
