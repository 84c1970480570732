/*
 * Fills the header of a battle with both guilds, the scores or starting times, and the countdowns.
 * Setup stores the battle and the names, and Refresh derives the rest, so Refresh can be repeated
 * without new arguments. Before the start, WaitForStart arranges further calls of Refresh, by a
 * timer and by a delayed routine. Once the battle has begun, ShowScores takes its place and no
 * further look is scheduled.
 */
#include "client/battle/preview/BattlePreviewHeader.h"

#include "client/battle/preview/BattleTimes.h"
#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/model/BattleActions.h"

namespace client {
namespace {

// Counted in real time, as WaitForStart uses the realtime scheduler.
constexpr float SECONDS_UNTIL_NEXT_LOOK = 2;

}  // namespace

void BattlePreviewHeader::Side::Describe(engine::Descriptor<Side>& d) {
    d.RequiredFields<&Side::name, &Side::score, &Side::banner, &Side::countryFlag, &Side::power,
                     &Side::online, &Side::heroPreviews>();
}

void BattlePreviewHeader::Side::Setup(std::int64_t guildId, std::int64_t battleId,
                                      std::span<const std::int64_t> heroes) const {
    banner->Setup(guildId);
    countryFlag->Setup(guildId);
    power->Setup(guildId);
    online->Setup(battleId, guildId);
    heroPreviews->Setup(heroes);
}

void BattlePreviewHeader::Describe(engine::Descriptor<BattlePreviewHeader>& d) {
    using Header = BattlePreviewHeader;
    d.RequiredFields<&Header::_side1, &Header::_side2, &Header::_battleState, &Header::_time,
                     &Header::_timeToStart, &Header::_skirmishEndTimer, &Header::_battleCounter>();
}

void BattlePreviewHeader::Setup(std::shared_ptr<const game::model::Battle> battle, std::int64_t myGuildId,
                                std::string guild1Name, std::string guild2Name) {
    _battle = std::move(battle);
    _myGuildId = myGuildId;
    // Refresh doesn't touch the names, so they stay as they are until the next Setup.
    _side1.name->SetText(std::move(guild1Name));
    _side2.name->SetText(std::move(guild2Name));
    Refresh();
}

void BattlePreviewHeader::Refresh() {
    // Refresh can be reached from Setup, the start timer or the routine itself. Stopping the old
    // routine first keeps at most one look pending.
    StopRoutine(_timeUpdateCoroutine);
    ShowSides();
    _battleCounter->Owner().SetActive(_battle != nullptr);
    if (_battle)
        ShowBattle();
    else
        ShowNoBattle();
}

void BattlePreviewHeader::ShowSides() const {
    // Zero ids and an empty list stand for no guild, which also hides the hero images of an
    // earlier battle.
    if (!_battle) {
        _side1.Setup(0, 0, {});
        _side2.Setup(0, 0, {});
        return;
    }
    const auto& rules = _battle->Actions();
    // These rules can be missing for a battle. The guilds are then still shown, but without
    // heroes.
    const auto* const guildRules = _battle->GetActions<game::model::BattleActions>();
    using Heroes = std::span<const std::int64_t>;
    _side1.Setup(rules.GetGuild1(_myGuildId, true), _battle->id,
                 guildRules ? guildRules->GetHeroPreviews1(_myGuildId) : Heroes());
    _side2.Setup(rules.GetGuild2(_myGuildId, true), _battle->id,
                 guildRules ? guildRules->GetHeroPreviews2(_myGuildId) : Heroes());
}

void BattlePreviewHeader::ShowBattle() {
    const std::int64_t start = _battle->Actions().GetStartTimestamp();
    const std::int64_t end = _battle->Actions().GetEndTimestamp();
    // At the very second of the start, the battle still counts as not begun.
    const bool hasStarted = start < GameServices::GetCurrentTimestamp();
    _battleState->SetState(hasStarted);
    if (hasStarted)
        ShowScores();
    else
        WaitForStart(start, end);
    _skirmishEndTimer->SetTimer(GameServices::GetCurrentTimestamp, end, {});
    _battleCounter->SetText(ValueOf(_battle->seasonDay), DaysOfSeason());
}

void BattlePreviewHeader::ShowScores() const {
    const auto* const rules = _battle->GetActions<game::model::BattleActions>();
    const auto result = rules ? rules->GetResult(_myGuildId) : game::model::TeamScores();
    _side1.score->SetText(std::to_string(result.team1));
    _side2.score->SetText(std::to_string(result.team2));
}

void BattlePreviewHeader::WaitForStart(std::int64_t start, std::int64_t end) {
    _time->SetText(TimeOfDay(start), TimeOfDay(end));
    // ShowNoBattle may have hidden the label earlier.
    _time->Owner().SetActive(true);
    // If the start is exactly now, a timer would have nothing to count. The look scheduled below
    // then finds that the battle has begun.
    if (GameServices::GetCurrentTimestamp() < start)
        _timeToStart->SetTimer(GameServices::GetCurrentTimestamp, start,
                               framework::Bind<&BattlePreviewHeader::Refresh>(this));
    // Look again every few seconds: the battle may have begun, or the server may have moved it.
    if (auto* const runner = GameServices::CoroutineRunner())
        _timeUpdateCoroutine = runner->ScheduleWithSecondsRealtime(
            framework::Bind<&BattlePreviewHeader::Refresh>(this), SECONDS_UNTIL_NEXT_LOOK);
}

// Clears what an earlier battle may have left, since the same header can be set up again with
// null.
void BattlePreviewHeader::ShowNoBattle() {
    _battleState->SetState(0);
    _time->Owner().SetActive(false);
    _side1.score->SetText("");
    _side2.score->SetText("");
    _timeToStart->StopAndHideTimer();
    _skirmishEndTimer->StopAndHideTimer();
    _battleCounter->SetText(0, 0);
}

}  // namespace client
