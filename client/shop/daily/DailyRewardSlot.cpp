/*
 * Works out which page of daily rewards to show and the state of each day on it. FindDailyRewards
 * reads the days and the last claimed day from the model, lets GetStartIndex choose the page and
 * builds a slot for each day. Invalid data goes through Refuse, and the resulting empty list makes
 * the panel close.
 */
#include "client/shop/daily/DailyRewardSlot.h"

#include "client/core/GameServices.h"
#include "client/shop/daily/DailyRewardsPanel.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

template <class... Args>
std::vector<DailyRewardSlot> Refuse(std::string_view why, const Args&... args) {
    if (auto* const log = framework::Services::Log()) log->Error(framework::SafeFormat(why, args...));
    return {};
}

}  // namespace

bool IsDailyRewardDue() {
    const auto* const player = GameServices::Data(&Root::player);
    return player && player->dailyRewardTaken && !player->dailyRewardTaken->Value();
}

std::vector<DailyRewardSlot> FindDailyRewards() {
    constexpr int LENGTH = DailyRewardsPanel::DAILY_BONUSES_LENGTH;
    const auto* const rewards = GameServices::Data(&Root::dailyLoginRewards);
    if (!rewards) return {};
    const auto& days = rewards->Value();
    const int count = static_cast<int>(days.size());
    if (days.empty()) {
        if (auto* const log = framework::Services::Log())
            log->Warning("No daily bonuses defined, closing panel");
        return {};
    }
    int last = GameServices::Data(&Root::player, &game::model::Player::lastClaimedDailyRewardDay);
    const int start = DailyRewardsPanel::GetStartIndex(last, count);
    // Only full pages are shown: with 10 days and 7 collected, the page would need days up to 14,
    // so it is refused.
    if (start + LENGTH > count)
        return Refuse("Wrong daily bonus settings, requesting at index: {0}, but only {1} present", start,
                      count);
    if (last > count) return Refuse("Wrong lastBonusNo: {0}, but only {1} present", last, count);
    // Begins a new round: after day 14 of 14, day 1 is next and nothing counts as claimed.
    if (last == count) last = 0;

    std::vector<DailyRewardSlot> slots;
    for (int i = start; i < start + LENGTH; ++i) {
        using State = DailyRewardSlot::SlotState;
        const auto& reward = days[static_cast<std::size_t>(i)];
        const int day = reward ? reward->day : 0;
        const bool isNext = day == last + 1;
        // With 9 of 14 collected, days 8 and 9 are claimed, 10 is next, and 11 to 14 lie ahead.
        // Day 10 stays Future until a reward is due.
        const State state = day <= last                    ? State::Claimed
                            : isNext && IsDailyRewardDue() ? State::ToClaimToday
                                                           : State::Future;
        slots.push_back({.state = state, .reward = reward, .dayNo = i % LENGTH + 1, .isNext = isNext});
    }
    return slots;
}

}  // namespace client
