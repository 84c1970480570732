#pragma once

#include <functional>
#include <memory>

namespace game {
class Offer;
class ShopProduct;
namespace model {
class SeasonChest;
class StaticChest;
}  // namespace model
}  // namespace game

namespace client {

/// With which the shop opens at one of its sections.
struct ShopPanelScrollToSpecialsConfig {};
struct ShopPanelScrollToFeaturedConfig {};
struct ShopPanelScrollToEnergyConfig {};
struct ShopPanelScrollToGemsConfig {};

/// Energy at a special price, for who runs out of it in a battle.
struct EnergyBattleOfferConfig {
    std::shared_ptr<const game::ShopProduct> product;
};

/// The next offer of a chain, right after the last one was bought.
struct ChainOfferPanelConfig {
    std::shared_ptr<const game::Offer> offer;
};

struct FlashOfferPopupConfig {
    std::shared_ptr<const game::Offer> offer;
    std::function<void()> onClose;
};

/// What the player gets to see of a chest before opening it, and where it is opened.
struct ChestPreviewPanelConfig {
    std::shared_ptr<const game::model::SeasonChest> chest;
};

/// All that may come out of a chest.
struct ChestRewardsPreviewConfig {
    std::shared_ptr<const game::model::StaticChest> chest;
};

/// Presents what comes out, once the server has told it.
struct ChestOpeningPanelConfig {
    std::shared_ptr<const game::model::StaticChest> chest;
};

}  // namespace client
