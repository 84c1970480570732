/*
 * Connects the fields of a roll and its critical hit to their keys in the data, and decides which
 * values outlast a clear or a new roll.
 */
#include "game/model/BattleMove.h"

#include "framework/core/FindService.h"
#include "framework/core/ITutorialStatus.h"

namespace game::model {

void CritResult::Describe(framework::NodeTable& table) {
    table.Add("block", &CritResult::blocked);
    table.Add("pl", &CritResult::opponentId);
    table.Add("sc", &CritResult::score);
    table.Add("sh", &CritResult::opponentShieldsLeft);
    table.Add("xp", &CritResult::xp);
    table.Add("xpkill", &CritResult::xpKill);
}

void BattleMove::Describe(framework::NodeTable& table) {
    table.AddClientSide(&BattleMove::wasLevelUp);
    table.AddClientSide(&BattleMove::wasMissed);
    table.AddClientSide(&BattleMove::changedGuildRankingPosition);
    table.Add("slots", &BattleMove::slots);
    table.Add("type", &BattleMove::type);
    table.Add("val", &BattleMove::amount);
    table.Add("crit_result", &BattleMove::critResult);
}

void BattleMove::Clear() {
    // Without a tutorial service, the roll is cleared as usual.
    const auto* const tutorials = framework::FindService<framework::ITutorialStatus>();
    if (!tutorials || !tutorials->IsAnyTutorialActive()) NodeOf::Clear();
}

bool BattleMove::CanBeShown() const {
    constexpr std::size_t DICE = 3;
    // Requires exactly three faces, so a list with fewer or more is rejected too.
    return slots && slots->Value().size() == DICE;
}

bool BattleMove::UpdateInternal(const framework::Bridge& other, bool keepDeleted) {
    const auto* const roll = As<BattleMove>(other);
    // An update without faces isn't a new roll and keeps both values. The reset has to come before
    // the base class merges the update, or it would delete the values that have just arrived.
    if (roll && roll != this && roll->slots) {
        type = nullptr;
        amount = nullptr;
    }
    return NodeOf::UpdateInternal(other, keepDeleted);
}

}  // namespace game::model
