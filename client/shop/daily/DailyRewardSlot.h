#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game::model {
class DailyLoginReward;
}

namespace client {

/// One day on a page of the daily rewards.
struct DailyRewardSlot {
    enum class SlotState { Claimed = 0, ToClaimToday = 1, Future = 2 };

    SlotState state = SlotState::Future;
    std::shared_ptr<const game::model::DailyLoginReward> reward;
    /// On its page, from 1 on.
    int dayNo = 0;
    /// Whether it follows the day that was collected last.
    bool isNext = false;
};

/// Whether the player can collect a reward today.
bool IsDailyRewardDue();
/// The page on which the player is. Empty, with an entry in the log, when the server's data make none.
std::vector<DailyRewardSlot> FindDailyRewards();

}  // namespace client
