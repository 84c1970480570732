/*
 * Finds a player by searching the list of ids from the start.
 */
#include "game/model/OnlinePlayers.h"

#include <algorithm>

namespace game::model {

bool OnlinePlayers::IsOnline(std::int64_t playerId) const {
    return std::ranges::find(Value(), playerId) != Value().end();
}

}  // namespace game::model
