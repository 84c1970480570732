#pragma once

#include <memory>

namespace game {
class ShopProduct;
}

namespace client {

/// With which the shop opens at one of its sections.
struct ShopPanelScrollToEnergyConfig {};
struct ShopPanelScrollToGemsConfig {};

/// Energy at a special price, for who runs out of it in a battle.
struct EnergyBattleOfferConfig {
    std::shared_ptr<const game::ShopProduct> product;
};

}  // namespace client
