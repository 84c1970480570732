/*
 * Shows a boss event's timer, streak, place, end date and state, and opens its panels. `Setup`
 * stores the event, its id and the callback before it fills the widgets, because the other methods
 * read them. `ShowPlace` uses the data that is there and asks for the fighters in the background
 * if they are missing or outdated. The place is drawn again only by another `Setup`.
 */
#include "client/home/BossEventSlot.h"

#include "client/core/BossEventConfigs.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/home/BattleState.h"
#include "framework/core/Bind.h"
#include "framework/core/TimeUtils.h"
#include "game/actions/Gameplay.h"
#include "game/model/Battle.h"
#include "game/model/BossEventActions.h"

namespace client {
namespace {

/// Shows a date such as "05 March", in the player's language.
void ShowDate(framework::TextSetter& label, std::int64_t timestamp) {
    // The time of day is cut off, since a calendar date is made from whole days. For 5 March the
    // label gets the key "T_DAY_OF_MONTH_3" and the text "05".
    const auto day =
        std::chrono::floor<std::chrono::days>(framework::TimeUtils::TimestampToDateTime(timestamp));
    const std::chrono::year_month_day date(day);
    label.Setup("T_DAY_OF_MONTH_" + std::to_string(static_cast<unsigned>(date.month())), "");
    const auto number = static_cast<unsigned>(date.day());
    label.SetText((number < 10 ? "0" : "") + std::to_string(number));
}

}  // namespace

void BossEventSlot::Describe(engine::Descriptor<BossEventSlot>& d) {
    using Slot = BossEventSlot;
    d.RequiredFields<&Slot::_endTimer>();
    d.Fields<&Slot::_streak, &Slot::_rankingText, &Slot::_isRanked, &Slot::_endDate,
             &Slot::_battleStateSwitch>();
    d.Methods<&Slot::EnterBossEvent, &Slot::OpenRanking>();
}

void BossEventSlot::Setup(std::shared_ptr<const game::model::Battle> bossEvent, std::int64_t timerEndTs,
                          std::function<void()> onTimerEnded) {
    _bossEvent = std::move(bossEvent);
    _battleId = _bossEvent ? _bossEvent->id : 0;
    _onTimerEnded = std::move(onTimerEnded);
    if (timerEndTs > 0)
        _endTimer->SetTimer(GameServices::GetCurrentTimestamp, timerEndTs,
                            framework::Bind<&BossEventSlot::OnTimerEnded>(this));
    // Uses the member because the parameter has been moved from.
    if (_streak) _streak->Setup(_battleId, _onTimerEnded);
    ShowPlace();
    if (_endDate) ShowDate(*_endDate, _bossEvent ? _bossEvent->Actions().GetEndTimestamp() : timerEndTs);
    UpdateBattleState();
}

void BossEventSlot::ShowPlace() {
    const auto* const rules = _bossEvent ? _bossEvent->GetActions<game::model::BossEventActions>() : nullptr;
    const std::int32_t place = rules ? rules->GetPlace(MyGuildId(), 0, MyId(), 0) : 0;
    if (_rankingText) _rankingText->SetText(place);
    if (!_isRanked || !rules) return;
    // The states are 2 while the fighters aren't loaded, 1 with a place and 0 without one.
    _isRanked->SetState(_bossEvent->AreFightersLoaded() ? place > 0 : 2);
    RequestFighters();
}

bool BossEventSlot::NeedsFighters() const {
    return _bossEvent && (!_bossEvent->AreFightersLoaded() || _bossEvent->areFightersOutdated);
}

void BossEventSlot::RequestFighters() {
    // Once the data is up to date, the mark is cleared, so the same event can be requested again
    // when its fighters become outdated.
    if (!NeedsFighters()) return void(_requestedEvent = 0);
    auto* const game = GameServices::Gameplay();
    // Don't ask again until the fighters have arrived: after a refusal, the next request would be refused as
    // well.
    if (!game || std::exchange(_requestedEvent, _battleId) == _battleId) return;
    const auto ask = [this, game](const game::ResultCallback& onAnswer) {
        // Checked again because this runs later, when the fighters may already have arrived.
        if (NeedsFighters()) game->battleActions.GetBattle(_battleId, false, onAnswer);
    };
    game->backgroundRequests.Add(framework::Bind(this, ask));
}

void BossEventSlot::OnTimerEnded() {
    UpdateBattleState();
    // The callback is cleared before it runs, so it runs once, and a new one set by a `Setup`
    // inside it isn't lost.
    if (const auto action = std::exchange(_onTimerEnded, nullptr)) action();
}

void BossEventSlot::UpdateBattleState() {
    if (_battleStateSwitch) _battleStateSwitch->SetState(StateOf(_bossEvent.get()));
}

void BossEventSlot::EnterBossEvent() {
    if (_battleId != 0)
        PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = _battleId});
}

void BossEventSlot::OpenRanking() {
    if (_battleId != 0)
        PanelsManager::Show(PanelType::BossEventRanking,
                            BossEventRankingPanelConfig{.bossEventId = _battleId});
}

}  // namespace client
