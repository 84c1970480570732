/*
 * Compares the current time with a battle's schedule; the exact start and end both count as
 * running.
 */
#include "client/home/BattleState.h"

#include "client/core/GameServices.h"
#include "game/model/Battle.h"

namespace client {

int StateOf(const game::model::Battle* battle) {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    if (!battle || now < battle->Actions().GetStartTimestamp()) return 0;
    return battle->Actions().GetEndTimestamp() < now ? 2 : 1;
}

}  // namespace client
