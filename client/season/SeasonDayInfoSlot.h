#pragma once

#include "client/banners/GuildBanner.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/LeaguePreview.h"

namespace client {

/// A day of the season with the battle that the player's guild has on that day.
class SeasonDayInfoSlot final : public engine::Component {
public:
    using Day = game::model::LeaguePreview::Day;
    /// How far the day is from today. Only yesterday, today and tomorrow are shown by name.
    enum class DayDiff { BigDifference = 0, Yesterday = 1, Today = 2, Tomorrow = 3 };

    static void Describe(engine::Descriptor<SeasonDayInfoSlot>& d);

    /// `day` may be empty and `battle` null.
    void Setup(std::optional<Day> day, const game::model::ScheduledBattle* battle,
               std::function<void()> onTap);
    void MarkSelected(bool selected);
    void OnTap();

    std::optional<Day> Date() const { return _day; }

private:
    /// Formats the date only if `day` has changed, as formatting is slow and most days stay the same.
    void ShowDate(std::optional<Day> day);
    /// Shows nothing if `start` has its default value.
    void ShowHour(framework::DateTime start);

    engine::Ref<engine::Label> _date;
    engine::Ref<framework::MultiSwitch> _dateSwitch;
    engine::Ref<engine::Label> _hour;
    engine::Ref<engine::Label> _score1;
    engine::Ref<engine::Label> _score2;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;
    engine::Ref<framework::MultiSwitch> _current;

    std::optional<Day> _day;
    framework::DateTime _start{};
    std::function<void()> _onTap;
};

}  // namespace client
