#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game::model {

class Root;

/// One text that the server sent: the updates read from its parts.
struct NetworkResponse {
    std::vector<std::shared_ptr<Root>> dataUpdates;
};

/// Tells that an update was merged.
struct NetworkResponseArrived {
    /// The request that it answers, 0 for none.
    std::int32_t reqId = 0;
    bool success = true;
};

}  // namespace game::model
