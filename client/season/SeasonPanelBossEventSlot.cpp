/*
 * Shows one boss event with the moment that matters next: its start while it is ahead, its end
 * once it runs. `Setup` derives the switch, the date and the timer from the same comparison with
 * the server's clock, and keeps the event's id for `EnterBossEvent`. The slot doesn't change over
 * by itself: when the timer ends, the caller's callback has to call `Setup` again.
 */
#include "client/season/SeasonPanelBossEventSlot.h"

#include "client/core/BossEventConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/season/SeasonDays.h"
#include "game/model/Battle.h"

namespace client {
namespace {

/// Returns the date and time in the player's language, such as "31 December 15:55".
std::string DayAndTime(framework::DateTime time) {
    const std::chrono::year_month_day date(std::chrono::floor<std::chrono::days>(time));
    // The month becomes part of the translation key without a leading zero, so March uses
    // "T_DAY_OF_MONTH_3". The day is passed to that text as an argument.
    const std::string month = std::to_string(static_cast<unsigned>(date.month()));
    const std::string day = FormatDate(time, "dd");
    const framework::FormatArgument arguments[] = {day};
    return GameServices::Localization()->Translate("T_DAY_OF_MONTH_" + month, arguments) +
           FormatDate(time, " HH:mm");
}

}  // namespace

void SeasonPanelBossEventSlot::Describe(engine::Descriptor<SeasonPanelBossEventSlot>& d) {
    using Slot = SeasonPanelBossEventSlot;
    d.RequiredFields<&Slot::_battleStateSwitch, &Slot::_timer, &Slot::_date>();
    d.Methods<&Slot::EnterBossEvent>();
}

void SeasonPanelBossEventSlot::Setup(const game::model::Battle* bossEvent,
                                     std::function<void()> onTimerEnded) {
    // An id of 0 stands for no event and makes `EnterBossEvent` do nothing.
    _battleId = bossEvent ? bossEvent->id : 0;
    const std::int64_t start = bossEvent ? bossEvent->Actions().GetStartTimestamp() : 0;
    const std::int64_t end = bossEvent ? bossEvent->Actions().GetEndTimestamp() : 0;
    // For an event from 1000 to 4600, the timer aims at 1000 until then and at 4601 afterwards,
    // while the date shows 4600. Without an event both times are 0, so this is true, and the check
    // of `end` below keeps the timer at 0 instead of 1.
    const bool isOn = GameServices::GetCurrentTimestamp() >= start;
    const std::int64_t next = isOn ? end : start;
    _battleStateSwitch->SetState(isOn);
    _date->SetText(DayAndTime(framework::TimeUtils::TimestampToDateTime(next)));
    // The event is still running in its last second.
    _timer->SetTimer(GameServices::GetCurrentTimestamp, isOn && end > 0 ? end + 1 : start,
                     std::move(onTimerEnded));
}

void SeasonPanelBossEventSlot::EnterBossEvent() {
    if (_battleId != 0)
        PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = _battleId});
}

}  // namespace client
