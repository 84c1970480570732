#pragma once

#include <cstdint>
#include <functional>

#include "game/model/GiftDetails.h"

/// What the panels around a battle are opened with.
namespace client {

struct BattlePreviewPanelConfig {
    std::int64_t battleId = 0;
    /// For battles of other guilds, of which the server tells only those who watch them.
    bool addObserver = false;
    /// As a popup, to look into a battle of the season.
    bool isPreview = false;
};

struct BattleSummaryPanelConfig {
    /// The report that the battle has left among the player's gifts.
    std::int64_t giftId = 0;
};

struct BattleRewardsPanelConfig {
    std::function<void()> onClose;
    std::int64_t guildId1 = 0;
    std::int64_t guildId2 = 0;
    std::int64_t score1 = 0;
    std::int64_t score2 = 0;
    /// Null where there was nothing to earn.
    game::model::GiftDetails::Rewards rewards;
};

}  // namespace client
