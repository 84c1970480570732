#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game::model {

class Root;

/// The updates in one message from the server.
struct NetworkResponse {
    std::vector<std::shared_ptr<Root>> dataUpdates;
};

/// Reports that an update has been processed.
struct NetworkResponseArrived {
    /// The id of the request that the update responds to; 0 for none.
    std::int32_t reqId = 0;
    bool success = true;
};

}  // namespace game::model
