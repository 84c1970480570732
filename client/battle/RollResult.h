#pragma once

#include <memory>

#include "client/core/RollResultEventData.h"

namespace game::model {
class BattleMove;
}

namespace client {

/// Returns a copy of the roll's result that later updates don't change.
std::shared_ptr<RollResultEventData> ReadRollResult(const game::model::BattleMove& move);

}  // namespace client
