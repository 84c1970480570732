/*
 * Adds the shop's types to the engine's type registry, in groups for chests, their panels, shop
 * slots and offer popups. RegisterShop does nothing else and keeps no state, so it only needs a
 * registry to fill. The types are template arguments, so the headers above must declare them.
 */
#include "client/core/Registration.h"

#include "client/shop/ChainOfferPanel.h"
#include "client/shop/ChestLeap.h"
#include "client/shop/ChestOpeningPanel.h"
#include "client/shop/ChestPreviewPanel.h"
#include "client/shop/ChestRewardsPreview.h"
#include "client/shop/ChestSlot.h"
#include "client/shop/Chests.h"
#include "client/shop/EnergyBattleOffer.h"
#include "client/shop/EnergyOfferSlot.h"
#include "client/shop/FlashOfferPopup.h"
#include "client/shop/FlashOffersOpener.h"
#include "client/shop/FreeGemsOffersSlot.h"
#include "client/shop/GemsOfferSlot.h"
#include "client/shop/HomeOfferSlot.h"
#include "client/shop/HomeOffers.h"
#include "client/shop/ShopBadge.h"
#include "client/shop/ShopPanel.h"
#include "client/shop/SpecialOfferSlot.h"
#include "engine/data/TypeRegistry.h"

namespace client {

// A new shop component belongs in one of these calls, with its header included above if no other
// header brings it in.
void RegisterShop(engine::TypeRegistry& types) {
    types.Add<Chest, AnimatedChest, ChestLoader, AnimatedChestLoader, Chests, ChestSlot>();
    types.Add<ChestPreviewPanel, ChestFeaturedItem, ChestRewardsPreview, ChestOpeningPanel, ChestLeap,
              NewLegendaryItemPopup>();
    types.Add<EnergyOfferSlot, EnergyTerms, FreeGemsOffersSlot, GemsOfferSlot, OfferTerms, PriceButton,
              ShopBadge, ShopPanel, SpecialOfferSlot>();
    types.Add<ChainOfferPanel, EnergyBattleOffer, FlashOfferPopup, FlashOffersOpener, HomeOffers,
              HomeOfferSlot>();
}

}  // namespace client
