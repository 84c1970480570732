/*
 * Selects battles from the log by kind, guild and time, and returns them as sorted lists. `Select`
 * does the filtering and sorting, while `GetActive` and `GetFinished` supply the conditions that
 * guild battles and boss events share. The order and the current battle are then derived from
 * these lists. The lists are built anew on each call, so they follow `now` without any stored
 * state.
 */
#include "game/model/BattleLog.h"

#include <algorithm>

namespace game::model {
namespace {

using Battles = BattleLog::Battles;

constexpr bool GUILD_BATTLES = false;
constexpr bool BOSS_EVENTS = true;

/// Returns the battles of one kind whose rules fulfil `match`. Each is inserted in front of the first battle
/// for which `goesBefore` is true.
template <class Match, class GoesBefore>
Battles Select(const BattleLog& log, bool isBossEvent, Match match, GoesBefore goesBefore) {
    Battles selected;
    for (const auto& [id, battle] : log.Value()) {
        if (battle->IsBossEvent() != isBossEvent || !match(battle->Actions())) continue;
        // Equal battles stay in the order of the log if `goesBefore` is strict. If it is false for
        // all pairs, each battle is appended.
        const auto place = std::ranges::find_if(
            selected, [&](const std::shared_ptr<Battle>& other) { return goesBefore(*battle, *other); });
        selected.insert(place, battle);
    }
    return selected;
}

Battles GetActive(const BattleLog& log, bool isBossEvent, std::int64_t myGuildId, std::int64_t now) {
    return Select(
        log, isBossEvent,
        [&](const BattleActionsBase& rules) {
            // A battle that ends exactly at `now` is still active. `GetFinished` uses the opposite
            // condition, so a battle is in one of the two lists, but not in both.
            return rules.IsMyBattle(myGuildId) && rules.GetEndTimestamp() >= now;
        },
        [](const Battle& battle, const Battle& other) {
            // A battle without a start time is inserted at the front, and a later one with a start
            // time can go before it. Two such battles would each go before the other, so this
            // comparison mustn't be passed to `std::sort`.
            return !battle.liveTimestamp || !other.liveTimestamp ||
                   battle.liveTimestamp->Value() < other.liveTimestamp->Value();
        });
}

Battles GetFinished(const BattleLog& log, bool isBossEvent, std::int64_t myGuildId, std::int64_t now) {
    return Select(
        log, isBossEvent,
        [&](const BattleActionsBase& rules) {
            return rules.IsMyBattle(myGuildId) && rules.GetEndTimestamp() < now;
        },
        [](const Battle& battle, const Battle& other) {
            // The latest end comes first. `GetBattlesOrder` relies on this when it takes the front
            // battle.
            return battle.Actions().GetEndTimestamp() > other.Actions().GetEndTimestamp();
        });
}

std::vector<std::int64_t> IdsOf(const Battles& battles) {
    std::vector<std::int64_t> ids;
    // Leaves room for the finished battle that `GetBattlesOrder` appends.
    ids.reserve(battles.size() + 1);
    for (const auto& battle : battles) ids.push_back(battle->id);
    return ids;
}

}  // namespace

BattleLog::BattleLog() {
    UseLastUpdatedFields();
}

Battles BattleLog::GetAllBattles() const {
    Battles battles;
    battles.reserve(Value().Count());
    for (const auto& [id, battle] : Value()) battles.push_back(battle);
    return battles;
}

Battles BattleLog::GetActiveBattles(std::int64_t myGuildId, std::int64_t now) const {
    return GetActive(*this, GUILD_BATTLES, myGuildId, now);
}

Battles BattleLog::GetFinishedBattles(std::int64_t myGuildId, std::int64_t now) const {
    return GetFinished(*this, GUILD_BATTLES, myGuildId, now);
}

std::vector<std::int64_t> BattleLog::GetBattlesOrder(std::int64_t myGuildId, std::int64_t now) const {
    // An id of 0 means that there is no guild, and so no battles to list.
    if (myGuildId == 0) return {};
    std::vector<std::int64_t> ids = IdsOf(GetActiveBattles(myGuildId, now));
    const Battles finished = GetFinishedBattles(myGuildId, now);
    // With active battles 7 and 4 and finished battles 9 and 2, the order is 7, 4, 9. Without
    // active battles, 9 comes first and `GetCurrentBattle` returns it.
    if (!finished.empty()) ids.push_back(finished.front()->id);
    return ids;
}

std::int64_t BattleLog::GetCurrentBattle(std::int64_t myGuildId, std::int64_t now) const {
    const std::vector<std::int64_t> ids = GetBattlesOrder(myGuildId, now);
    return ids.empty() ? 0 : ids.front();
}

Battles BattleLog::GetBossEvents() const {
    return Select(
        *this, BOSS_EVENTS, [](const auto&) { return true; }, [](const auto&, const auto&) { return false; });
}

Battles BattleLog::GetActiveBossEvents(std::int64_t now) const {
    // There is no guild to compare here, so a boss event is only found if its rules accept the id
    // 0 in `IsMyBattle`.
    return GetActive(*this, BOSS_EVENTS, 0, now);
}

std::vector<std::int64_t> BattleLog::GetBossEventsOrder(std::int64_t now) const {
    return IdsOf(GetActiveBossEvents(now));
}

std::optional<std::int64_t> BattleLog::GetCurrentBossEvent(std::int64_t now) const {
    const Battles events = GetActiveBossEvents(now);
    return events.empty() ? std::nullopt : std::optional(events.front()->id);
}

Battles BattleLog::GetFinishedBossEvents(std::int64_t now) const {
    return GetFinished(*this, BOSS_EVENTS, 0, now);
}

Battles BattleLog::GetFutureEvents(std::int64_t now) const {
    return Select(
        *this, BOSS_EVENTS, [&](const BattleActionsBase& rules) { return rules.GetStartTimestamp() > now; },
        [](const Battle& event, const Battle& other) {
            // With the same start, the event that comes later in the log is placed first.
            return event.Actions().GetStartTimestamp() <= other.Actions().GetStartTimestamp();
        });
}

std::shared_ptr<FighterLog> BattleLog::GetAnyBattleFighter(std::int64_t playerId) const {
    for (const auto& [id, battle] : Value())
        if (auto fighter = battle->Actions().GetFighterAtRandomLine(playerId)) return fighter;
    return nullptr;
}

void BattleLog::MarkAllBattleFightersDirty() const {
    for (const auto& [id, battle] : Value()) battle->areFightersOutdated = true;
}

void BattleLog::DropUnmentionedBattles(std::int64_t myGuildId) {
    // Goes through a copy of the list, because `Remove` changes the log itself.
    for (const auto& battle : GetAllBattles())
        if (!IsMentioned(battle->id) && battle->Actions().IsMyBattle(myGuildId)) Remove(battle->id);
}

void BattleLog::Clear() {
    NodesById::Clear();
    // An emptied log no longer holds what the server listed. `listUpdates` keeps its value, so a
    // count that was remembered earlier can still be compared with it.
    areGuildBattlesLoaded = false;
}

void BattleLog::OnUpdate() {
    NodesById::OnUpdate();
    const auto& battles = GetLastUpdated();
    const auto hasStartTime = [](const auto& battle) { return battle.second->liveTimestamp != nullptr; };
    // `any_of` is false for an empty list, so that case needs its own test. The count grows by one
    // per update, however many battles have a start time.
    if (battles.empty() || std::ranges::any_of(battles, hasStartTime)) ++listUpdates;
}

}  // namespace game::model
