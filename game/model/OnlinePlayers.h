#pragma once

#include "framework/databinding/Array.h"

namespace game::model {

/// Ids of the players who are online.
class OnlinePlayers : public framework::Array<std::int64_t> {
public:
    bool IsOnline(std::int64_t playerId) const;
};

}  // namespace game::model
