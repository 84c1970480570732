#pragma once

#include <cstdint>
#include <memory>

namespace game::model {
class StaticChest;
}

namespace client {

/// Returns the data that the server provides for this chest, such as its pictures and prices. Null if the
/// chest is unknown.
std::shared_ptr<game::model::StaticChest> FindChest(std::int64_t id);

}  // namespace client
