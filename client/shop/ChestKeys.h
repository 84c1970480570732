#pragma once

#include <cstdint>

namespace client {

/// How many keys the player has that open chests.
std::int64_t ChestKeys();

}  // namespace client
