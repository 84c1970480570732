#pragma once

#include <memory>

#include "client/core/RollResultEventData.h"

namespace game::model {
class BattleMove;
}

namespace client {

/// What the move came to, in values of its own.
std::shared_ptr<RollResultEventData> ReadRollResult(const game::model::BattleMove& move);

}  // namespace client
