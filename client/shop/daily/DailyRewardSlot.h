#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game::model {
class DailyLoginReward;
}

namespace client {

/// A day on a page of the daily rewards.
struct DailyRewardSlot {
    enum class SlotState { Claimed = 0, ToClaimToday = 1, Future = 2 };

    SlotState state = SlotState::Future;
    std::shared_ptr<const game::model::DailyLoginReward> reward;
    /// The number of the day on its page, counted from 1.
    int dayNo = 0;
    /// Whether this is the day after the one that was collected last.
    bool isNext = false;
};

/// Whether the player can collect a reward today.
bool IsDailyRewardDue();
/// Returns the days of the page that the player has reached. Empty if there are none or if the server's data
/// is invalid, which is logged.
std::vector<DailyRewardSlot> FindDailyRewards();

}  // namespace client
