#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/core/Node.h"
#include "server/World.h"

namespace client {

/// What players get: how much of it, by its name.
using Goods = std::map<std::string, std::int64_t>;

/// What this part of the screen shows to the player, in pictures and numbers. What is locked, collected or a
/// duplicate isn't promised, and prices aren't either.
Goods PromisedGoods(const engine::Node& part);
/// What the server has written down as the player's.
Goods OwnedGoods(const server::World& world, const server::Player& player);

Goods& operator+=(Goods& goods, const Goods& more);
/// Such as "20 gems, 1 Harpoon".
std::string ToText(const Goods& goods);

}  // namespace client
