/*
 * Copies the roll that the state tree currently describes into event data of its own, including a
 * nested critical result.
 */
#include "client/battle/RollResult.h"

#include "game/model/BattleMove.h"

namespace client {

using framework::ValueOf;
using game::model::RollSlotType;

std::shared_ptr<RollResultEventData> ReadRollResult(const game::model::BattleMove& move) {
    auto result = std::make_shared<RollResultEventData>();
    if (move.slots) result->slots = move.slots->Value();
    result->rewardType = ValueOf(move.type);
    result->value = ValueOf(move.amount);
    // The critical result is a shared object, so its contents are copied into a new one instead of
    // sharing the pointer.
    if (result->rewardType == RollSlotType::Crit && move.critResult) {
        const auto copy = std::make_shared<game::model::CritResult>();
        copy->Update(*move.critResult);
        result->critResult = copy;
    }
    result->updateNumber = move.UpdateNumber();
    result->wasLevelUp = move.wasLevelUp;
    return result;
}

}  // namespace client
