/*
 * Binds the fields of boss events, their definitions and streaks to the server's keys, and picks
 * out what still matters at a given time. Callers pass `now`, which must be in the same unit as
 * the received timestamps. Both time checks treat the exact moment as already reached.
 */
#include "game/model/BossEvents.h"

#include <algorithm>

namespace game::model {

void BossEvent::Describe(framework::NodeTable& table) {
    table.Add("id", &BossEvent::id);
    table.Add("startts", &BossEvent::startTimestamp);
}

std::vector<std::shared_ptr<BossEvent>> BossEvents::GetFutureEvents(std::int64_t now) const {
    std::vector<std::shared_ptr<BossEvent>> events;
    std::ranges::copy_if(Value(), std::back_inserter(events),
                         [&](const auto& event) { return event->startTimestamp > now; });
    return events;
}

void StaticBossEvent::Describe(framework::NodeTable& table) {
    table.Add("n", &StaticBossEvent::name);
    table.Add("d", &StaticBossEvent::duration);
    table.Add("id", &StaticBossEvent::id);
    table.Add("i", &StaticBossEvent::assetId);
    table.Add("p", &StaticBossEvent::popupBackgroundAssetId);
    table.Add("l", &StaticBossEvent::locationAssetId);
}

void BossEventStreak::Describe(framework::NodeTable& table) {
    table.Add("multiplier", &BossEventStreak::multiplier);
    table.Add("expts", &BossEventStreak::expiredTimestamp);
}

std::shared_ptr<BossEventStreak> BossEventStreaks::GetBossEventStreak(std::int64_t id,
                                                                      std::int64_t now) const {
    const auto* const streak = Find(id);
    if (!streak) return nullptr;
    const auto& end = (*streak)->expiredTimestamp;
    // A streak without an end stays valid. With an end of 1000, the streak is returned at 999 but
    // not at 1000.
    return end && end->Value() <= now ? nullptr : *streak;
}

}  // namespace game::model
