#pragma once

#include <cstdint>

namespace client {

/// Returns how many keys for chests the player has.
std::int64_t ChestKeys();

}  // namespace client
