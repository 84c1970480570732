#pragma once

#include <cstdint>
#include <memory>

namespace game::model {
class StaticChest;
}

namespace client {

/// What every chest of a kind has in common. Null for one that isn't known.
std::shared_ptr<game::model::StaticChest> FindChest(std::int64_t id);

}  // namespace client
