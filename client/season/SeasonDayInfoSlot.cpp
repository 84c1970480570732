/*
 * Shows a day of the calendar and its battle, with the hour while the battle is ahead and the
 * scores afterwards. `_day` and `_start` remember what the labels show, so repeated calls of
 * `Setup` with the same values skip the formatting.
 */
#include "client/season/SeasonDayInfoSlot.h"

#include "client/season/SeasonDays.h"

namespace client {

void SeasonDayInfoSlot::Describe(engine::Descriptor<SeasonDayInfoSlot>& d) {
    using Slot = SeasonDayInfoSlot;
    d.RequiredFields<&Slot::_date, &Slot::_dateSwitch, &Slot::_hour, &Slot::_guildBanner1,
                     &Slot::_guildBanner2>();
    d.Fields<&Slot::_score1, &Slot::_score2, &Slot::_current>();
    d.Methods<&Slot::OnTap>();
}

void SeasonDayInfoSlot::Setup(std::optional<Day> day, const game::model::ScheduledBattle* battle,
                              std::function<void()> onTap) {
    _onTap = std::move(onTap);
    ShowDate(day);
    const bool isAhead = battle && IsAhead(*battle);
    // Not simply the opposite of `isAhead`: without a battle both are false, which blanks the hour
    // and the scores.
    const bool hasStarted = battle && !isAhead;
    ShowHour(isAhead ? battle->GetStartDate() : framework::DateTime());
    if (_score1) _score1->SetText(hasStarted ? std::to_string(ValueOf(battle->score1)) : "");
    if (_score2) _score2->SetText(hasStarted ? std::to_string(ValueOf(battle->score2)) : "");
    _guildBanner1->Setup(battle ? ValueOf(battle->guildId1) : 0);
    _guildBanner2->Setup(battle ? ValueOf(battle->guildId2) : 0);
}

void SeasonDayInfoSlot::MarkSelected(bool selected) {
    if (_current) _current->SetState(selected);
}

void SeasonDayInfoSlot::OnTap() {
    if (_onTap) _onTap();
}

void SeasonDayInfoSlot::ShowDate(std::optional<Day> day) {
    if (std::exchange(_day, day) != day) _date->SetText(day ? FormatDate(*day, "d") : "");
    // Worked out even if the day is the same, since today may have changed. A missing day counts
    // as 2 days away, just outside the near range.
    const auto difference = day ? (*day - Today()).count() : 2;
    const bool isNear = std::abs(difference) <= 1;
    // `Today` is 2, so yesterday gives -1 + 2 = 1 and tomorrow 1 + 2 = 3. A day five days away
    // gives 0.
    _dateSwitch->SetState(isNear ? static_cast<int>(difference) + static_cast<int>(DayDiff::Today)
                                 : static_cast<int>(DayDiff::BigDifference));
}

void SeasonDayInfoSlot::ShowHour(framework::DateTime start) {
    if (std::exchange(_start, start) == start) return;
    _hour->SetText(start != framework::DateTime() ? FormatDate(start, "t") : "");
}

}  // namespace client
