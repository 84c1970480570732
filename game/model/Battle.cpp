/*
 * Maps the server's battle data to fields and tracks how complete the fighters are.
 * `UpdateInternal` judges each update against the stored state first and then lets the base class
 * merge it. The rules for the battle's kind come from an object that `Actions` creates on demand,
 * and its caches are dropped when the data is updated or cleared.
 */
#include "game/model/Battle.h"

#include <utility>

#include "game/model/BattleActions.h"
#include "game/model/BossEventActions.h"

namespace game::model {

// The calls follow the order of the items in the server's array, so they can't be swapped.
void CritAttack::Describe(framework::NodeTable& table) {
    table.AddItem(&CritAttack::attackerId);
    table.AddItem(&CritAttack::opponentId);
}

void Battle::Describe(framework::NodeTable& table) {
    table.AddClientSide(&Battle::id);
    table.Add("typ", &Battle::type);
    table.Add("guild1", &Battle::guild1Id);
    table.Add("guild2", &Battle::guild2Id);
    table.Add("linesec", &Battle::lineDurationSec);
    table.Add("linescnt", &Battle::linesCount);
    table.Add("r1", &Battle::totalScore1);
    table.Add("r2", &Battle::totalScore2);
    table.Add("finline", &Battle::finishedLinesCount);
    table.Add("fprv1", &Battle::heroPreviews1);
    table.Add("fprv2", &Battle::heroPreviews2);
    table.Add("sday", &Battle::seasonDay);
    table.Add("sum1", &Battle::scoreSum1);
    table.Add("sum2", &Battle::scoreSum2);
    table.Add("livets", &Battle::liveTimestamp);
    table.Add("fighters", &Battle::lines);
    table.Add("critrel", &Battle::critAttack);
    table.Add("endts", &Battle::endTimestamp);
    table.Add("eid", &Battle::eventId);
    table.AddClientSide(&Battle::wasFullUpdate);
}

bool Battle::IsBossEvent() const {
    return type && type->Value() == "event";
}

const BattleActionsBase& Battle::Actions() const {
    // The type can arrive or change after the first use, so the kind is compared on each call and
    // the object is replaced if it differs.
    if (const bool isBossEvent = IsBossEvent(); !_actions || _areActionsOfBossEvent != isBossEvent) {
        _areActionsOfBossEvent = isBossEvent;
        if (isBossEvent) {
            _actions = std::make_unique<BossEventActions>(*this);
        } else {
            _actions = std::make_unique<BattleActions>(*this);
        }
    }
    return *_actions;
}

void Battle::SetType(framework::Text newType) {
    if (!type) type = std::make_shared<framework::Primitive<framework::Text>>();
    type->Update(std::move(newType));
}

void Battle::Clear() {
    NodeOf::Clear();
    if (_actions) _actions->ForgetCaches();
}

void Battle::OnUpdate() {
    if (_actions) _actions->ForgetCaches();
}

bool Battle::UpdateInternal(const framework::Bridge& other, bool keepDeleted) {
    const auto* const update = As<Battle>(other);
    if (!update) return false;
    const std::size_t count = update->lines ? update->lines->Value().Count() : 0;
    // The update's own count takes precedence over the stored one.
    const auto& expected = update->linesCount ? update->linesCount : linesCount;
    const bool isFull = count > 0 && expected && std::cmp_equal(count, expected->Value());
    const bool isBossEvent = IsBossEvent() || update->IsBossEvent();
    // An update with only new scores of a boss event also contains the event's one line, but not its end
    // time.
    const bool hasAllFighters = isBossEvent ? count > 0 && update->endTimestamp : isFull;
    // Scores may arrive before the boss event itself.
    const bool hasOnlyScores = isBossEvent && (lines ? !endTimestamp : count > 0);
    // An update that fits neither case, such as new scores for a boss event that is already
    // complete, leaves the flag as it was.
    if (hasAllFighters || hasOnlyScores) areFightersMissing = !hasAllFighters;
    if (update->liveTimestamp) ++battleUpdates;
    if (update->lines || !update->liveTimestamp) ++activityUpdates;
    // `exchange` only runs for a complete update, so a partial one leaves the flag set for a later
    // one. The lines are marked before the merge so that it can act on the mark.
    if (hasAllFighters && std::exchange(areFightersOutdated, false))
        for (const auto& [index, line] : Actions().GetAllLines()) line->clearWhenKeysAreDifferentOnce = true;
    const bool wasFull = wasFullUpdate;
    if (!NodeOf::UpdateInternal(other, keepDeleted)) return false;
    // With three lines expected, updates with 3, 1 and 0 lines in turn give true, true and false.
    wasFullUpdate = count > 0 && (isFull || wasFull);
    return true;
}

}  // namespace game::model
