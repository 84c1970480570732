/*
 * Fills a list entry with a battle's guilds, scores, heroes, times and state. `Setup` stores the
 * battle first, because the methods it calls read `_battle`. `ShowSides` also works out
 * `_isItMyBattle`, which `EnterBattle` needs later. After that, the start timer can still change
 * the state through `UpdateBattleState`.
 */
#include "client/home/BattleSlot.h"

#include "client/battle/preview/BattleTimes.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/home/BattleState.h"
#include "framework/core/Bind.h"
#include "game/model/Battle.h"
#include "game/model/BattleActions.h"

namespace client {

void BattleSlot::Side::Describe(engine::Descriptor<Side>& d) {
    d.Fields<&Side::name, &Side::score, &Side::flag, &Side::banner, &Side::heroPreviews>();
}

void BattleSlot::Side::Setup(std::int64_t guildId, std::span<const std::int64_t> heroes) const {
    // A template may leave out any of these widgets, so each is checked. The score is set by
    // `ShowSides`, which has the result of both sides.
    if (name) name->SetText(GuildNameOf(guildId));
    if (flag) flag->Setup(guildId);
    if (banner) banner->Setup(guildId);
    if (heroPreviews) heroPreviews->Setup(heroes);
}

void BattleSlot::Describe(engine::Descriptor<BattleSlot>& d) {
    using Slot = BattleSlot;
    d.RequiredFields<&Slot::_side1, &Slot::_side2>();
    d.Fields<&Slot::_battleIdLabel, &Slot::_skirmishNumber, &Slot::_skirmishTime, &Slot::_endTimer,
             &Slot::_openLine, &Slot::_battleStateSwitch>();
    d.Methods<&Slot::EnterBattle>();
}

void BattleSlot::Setup(std::shared_ptr<const game::model::Battle> battle) {
    _battle = std::move(battle);
    _battleId = _battle ? _battle->id : 0;
    ShowSides();
    ShowTimes();
    if (_battleIdLabel) _battleIdLabel->SetText(_battleId);
    if (_openLine && _battle) _openLine->Setup(*_battle);
    UpdateBattleState();
}

void BattleSlot::ShowSides() {
    const std::int64_t mine = MyGuildId();
    const std::int64_t guild1 = _battle ? _battle->Actions().GetGuild1(mine, true) : 0;
    const std::int64_t guild2 = _battle ? _battle->Actions().GetGuild2(mine, true) : 0;
    _isItMyBattle = guild1 == mine || guild2 == mine;
    // Without these rules the slot still shows the guilds, but no heroes and only the default
    // scores.
    const auto* const rules = _battle ? _battle->GetActions<game::model::BattleActions>() : nullptr;
    using Heroes = std::span<const std::int64_t>;
    _side1.Setup(guild1, rules ? rules->GetHeroPreviews1(mine) : Heroes());
    _side2.Setup(guild2, rules ? rules->GetHeroPreviews2(mine) : Heroes());
    const auto result = rules ? rules->GetResult(mine) : game::model::TeamScores();
    if (_side1.score) _side1.score->SetText(result.team1);
    if (_side2.score) _side2.score->SetText(result.team2);
}

void BattleSlot::ShowTimes() {
    const std::int64_t start = _battle ? _battle->Actions().GetStartTimestamp() : 0;
    const std::int64_t end = _battle ? _battle->Actions().GetEndTimestamp() : 0;
    if (_skirmishNumber) _skirmishNumber->SetText(_battle ? ValueOf(_battle->seasonDay) : 0, DaysOfSeason());
    if (_skirmishTime) _skirmishTime->SetText(TimeOfDay(start), TimeOfDay(end));
    if (!_endTimer) return;
    // The countdown is needed only before the start. When it ends, `UpdateBattleState` moves the
    // switch from 0 to 1. In the other case the timer must be stopped, or a slot that is used
    // again would go on counting for its previous battle.
    if (start > GameServices::GetCurrentTimestamp())
        _endTimer->SetTimer(GameServices::GetCurrentTimestamp, start,
                            framework::Bind<&BattleSlot::UpdateBattleState>(this));
    else
        _endTimer->StopAndHideTimer();
}

void BattleSlot::UpdateBattleState() {
    // Works without a battle too: `StateOf` returns 0 for null.
    if (_battleStateSwitch) _battleStateSwitch->SetState(StateOf(_battle.get()));
}

void BattleSlot::EnterBattle() {
    // Someone whose guild doesn't take part enters as an observer.
    if (_battleId != 0)
        PanelsManager::Show(PanelType::BattlePreview,
                            BattlePreviewPanelConfig{.battleId = _battleId, .addObserver = !_isItMyBattle});
}

}  // namespace client
