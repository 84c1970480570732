#pragma once

#include "framework/databinding/Array.h"

namespace game::model {

/// The players who are online. Each update replaces the whole list.
class OnlinePlayers : public framework::Array<std::int64_t> {
public:
    bool IsOnline(std::int64_t playerId) const;
};

}  // namespace game::model
