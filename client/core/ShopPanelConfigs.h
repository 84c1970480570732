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

/// Each of these opens the shop at one of its sections.
struct ShopPanelScrollToSpecialsConfig {};
struct ShopPanelScrollToFeaturedConfig {};
struct ShopPanelScrollToEnergyConfig {};
struct ShopPanelScrollToGemsConfig {};

/// Energy at a special price, for players who run out of it in a battle.
struct EnergyBattleOfferConfig {
    std::shared_ptr<const game::ShopProduct> product;
};

/// The next offer of a chain, shown right after the previous one was bought.
struct ChainOfferPanelConfig {
    std::shared_ptr<const game::Offer> offer;
};

struct FlashOfferPopupConfig {
    std::shared_ptr<const game::Offer> offer;
    std::function<void()> onClose;
};

/// For the panel that presents a chest before it is opened, and in which the player opens it.
struct ChestPreviewPanelConfig {
    std::shared_ptr<const game::model::SeasonChest> chest;
};

/// For the list of everything that a chest can contain.
struct ChestRewardsPreviewConfig {
    std::shared_ptr<const game::model::StaticChest> chest;
};

/// For the panel that presents the contents of a chest, once the server has sent them.
struct ChestOpeningPanelConfig {
    std::shared_ptr<const game::model::StaticChest> chest;
};

}  // namespace client
