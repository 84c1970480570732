#pragma once

#include <cstdint>

#include "game/actions/Actions.h"

/// Gives the player gems and energy without a purchase, using the server's commands for developers.
namespace client::ShopCommands {

void FakeBuyGems(std::int32_t amount, game::ResultCallback onFinish);
/// Deducts the price in gems, as when a player buys energy. Fails if there are too few gems.
void FakeBuyEnergy(std::int32_t energyAmount, std::int32_t priceGemsCount, game::ResultCallback onFinish);

}  // namespace client::ShopCommands
