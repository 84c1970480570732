#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/core/Node.h"
#include "server/World.h"

namespace client {

/// Things that players can get: how many of each, by name.
using Goods = std::map<std::string, std::int64_t>;

/// Returns what this part of the screen promises to the player, according to its images and numbers. Leaves
/// out prices, and items that are already collected or duplicates. Empty if a lock is drawn over the part.
Goods PromisedGoods(const engine::Node& part);
/// Returns what the player owns according to the server.
Goods OwnedGoods(const server::World& world, const server::Player& player);

Goods& operator+=(Goods& goods, const Goods& more);
/// Returns a string such as "1 Harpoon, 20 gems".
std::string ToText(const Goods& goods);

}  // namespace client
