/*
 * Draws three lists from the league's data: the ranking, the days of the calendar and the battles
 * of the selected day. `_showingDay` links the last two, and a tap on a day changes it. When
 * enabled, the panel starts listening, requests the league, draws what is already known and opens
 * the first tab. Each `LeaguePreview` event then draws everything again. `_firstEnter` stays set
 * until the calendar has been scrolled to its day.
 */
#include "client/season/SeasonBattlesPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/season/ScheduledBattleSlot.h"
#include "client/season/SeasonDays.h"
#include "client/season/ranking/SeasonRankingSlot.h"
#include "framework/core/Bind.h"
#include "framework/ui/Positioning.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/League.h"
#include "game/model/Root.h"

namespace client {

using game::model::LeaguePreview;
using game::model::Root;

namespace {

// Has to equal the index that `OnClickTab` receives for the calendar's tab.
constexpr int CALENDAR = 1;

}  // namespace

void SeasonBattlesPanel::Describe(engine::Descriptor<SeasonBattlesPanel>& d) {
    using Panel = SeasonBattlesPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_slots, &Panel::_hasBattles, &Panel::_days, &Panel::_daysScroll,
                     &Panel::_ranking, &Panel::_waiting, &Panel::_tabs, &Panel::_bottomButtons>();
    d.Methods<&Panel::OnClickTab, &Panel::StartOver>();
}

void SeasonBattlesPanel::RequestRefreshedData() {
    if (auto* const game = GameServices::Gameplay())
        game->seasonActions.GetLeague(_waiting->Until({}, IsLeagueKnown()));
}

void SeasonBattlesPanel::OnClickTab(int index) {
    _tab = index;
    for (const auto* const switches : {&_tabs, &_bottomButtons})
        for (std::size_t i = 0; i < switches->size(); ++i)
            (*switches)[i]->SetState(static_cast<int>(i) == index);
    // The days may have been filled while the other tab was open, so centring is tried here as
    // well as in `Setup`.
    CenterCurrentDay();
}

void SeasonBattlesPanel::StartOver() {
    RequestRefreshedData();
    _firstEnter = true;
    // This may be before the league's first day. `RefreshBattles` corrects it once the days are
    // known.
    _showingDay = Today();
}

void SeasonBattlesPanel::OnEvent(const game::model::LeaguePreview&) {
    Setup();
    // Hide the sign even if this panel's own request is still pending: another screen may have requested the
    // league earlier.
    if (IsLeagueKnown()) _waiting->Hide();
}

void SeasonBattlesPanel::DisableRewardsTooltip(int slotNo) {
    _ranking->ExecuteOnEach<SeasonRankingSlot>(
        [slotNo](SeasonRankingSlot& slot) { slot.DisableRewardsTooltip(slotNo); });
}

void SeasonBattlesPanel::OnEnable() {
    // Listening comes before the request, so that the answer can't arrive unnoticed.
    Listen(this);
    StartOver();
    Setup();
    OnClickTab(0);
}

void SeasonBattlesPanel::Setup() {
    // Has to run before `RefreshDays`: it may move `_showingDay`, which decides the day that is
    // marked as selected.
    RefreshBattles();
    RefreshDays();
    RefreshRanking();
    CenterCurrentDay();
}

void SeasonBattlesPanel::RefreshRanking() {
    const auto* const ranking = GameServices::Data(&Root::leagueRanking);
    const auto rows = ranking ? ranking->Positions() : game::model::LeagueRanking::List();
    const std::int64_t myGuild = MyGuildId();
    // Each row gets this callback, as a row can reach the others only through the panel.
    const auto disableOthers = framework::Bind<&SeasonBattlesPanel::DisableRewardsTooltip>(this);
    _ranking->RebuildSlots<SeasonRankingSlot>(rows, [&](SeasonRankingSlot& slot, const auto& row) {
        slot.Setup(FindGuild(row->guildId).get(), row->guildId == myGuild, row.get(), disableOthers);
    });
}

void SeasonBattlesPanel::RefreshBattles() {
    const auto* const league = GameServices::Data(&Root::leaguePreview);
    const auto days = league ? league->GetAllDays() : std::vector<LeaguePreview::Day>();
    // If the league starts on the 5th, the 3rd becomes the 5th, while the 7th stays as it is. This
    // relies on the earliest day being at the front.
    if (!days.empty()) _showingDay = std::max(_showingDay, days.front());
    const auto* const found = league ? league->GetBattles(_showingDay) : nullptr;
    // A day without an entry is treated like one with an empty list.
    const auto battles = found ? *found : LeaguePreview::Battles();
    const auto* const guilds = GameServices::Data(&Root::guilds);
    _slots->RebuildSlots<ScheduledBattleSlot>(battles, [&](ScheduledBattleSlot& slot, const auto& battle) {
        slot.Setup(guilds, battle.get(), MyGuildId());
    });
    // The days tell whether the league is known at all. A known league can still have no battles
    // on the selected day, which is `None` rather than `Unknown`.
    _hasBattles->SetState(days.empty()      ? BattlesState::Unknown
                          : battles.empty() ? BattlesState::None
                                            : BattlesState::Some);
}

void SeasonBattlesPanel::RefreshDays() {
    const auto* const league = GameServices::Data(&Root::leaguePreview);
    const auto days = league ? league->GetAllDays() : std::vector<LeaguePreview::Day>();
    _days->RebuildSlots<SeasonDayInfoSlot>(days, [&](SeasonDayInfoSlot& slot, LeaguePreview::Day day) {
        // A tap selects the day without scrolling, as the tapped slot is already in view.
        const auto show = [this, &slot] { SetShowingDay(slot, false); };
        // `league` can't be null here, because without it `days` is empty and no slot is set up.
        slot.Setup(day, league->GetMyBattle(day, MyGuildId()).get(), framework::Bind(this, show));
        slot.MarkSelected(day == _showingDay);
    });
}

void SeasonBattlesPanel::CenterCurrentDay() {
    if (_tab == CALENDAR && _firstEnter) StartRoutine(SetCurrentDay());
}

engine::Routine SeasonBattlesPanel::SetCurrentDay() {
    co_await engine::NextFrame();
    SeasonDayInfoSlot* current = nullptr;
    _days->ExecuteOnEach<SeasonDayInfoSlot>([&](SeasonDayInfoSlot& slot) {
        if (slot.Date() == _showingDay) current = &slot;
    });
    // `_firstEnter` stays set, so the next `Setup` tries again when the day may have a slot.
    if (!current) co_return;
    // Reads the flag again after the wait: if two of these routines were started within a frame,
    // the second finds it false and doesn't scroll again.
    SetShowingDay(*current, _firstEnter);
    _firstEnter = false;
}

void SeasonBattlesPanel::SetShowingDay(SeasonDayInfoSlot& slot, bool centerDay) {
    // Clearing all marks first leaves one slot selected, without having to remember the previous
    // one.
    _days->ExecuteOnEach<SeasonDayInfoSlot>([](SeasonDayInfoSlot& other) { other.MarkSelected(false); });
    slot.MarkSelected(true);
    // A slot without a date leaves the selected day unchanged.
    _showingDay = slot.Date().value_or(_showingDay);
    if (centerDay)
        framework::Positioning::ScrollToCenterTarget(_daysScroll.Get(), &slot.Owner(),
                                                     framework::Positioning::Axis::Horizontal);
    // Only the battles are rebuilt. Rebuilding the days as well could replace the slot whose tap
    // is still being handled.
    RefreshBattles();
}

}  // namespace client
