#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/ShopRegistration.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerOffers.h"

namespace client {
namespace {

game::PlayerOffers& Offers() {
    return GameServices::Gameplay()->PlayerOffers();
}

/// More than fit with large pictures.
void ShowManyOffers() {
    constexpr std::int64_t SIX_DAYS = 6 * 86400;
    const std::string end = std::to_string(GameServices::GetCurrentTimestamp() + SIX_DAYS);
    std::string offers;
    for (const char* const id : {"21", "22", "23", "24"})
        offers +=
            (offers.empty() ? "\"" : ", \"") + std::string(id) +
            R"(": {"typ": "Flash", "pid": "flash_energy", "pr": 299, "rw": {"en": 150, "gems": 200}, "lim": 1, "cnt": 0,
                  "i1": 95081, "i2": 95082, "as": 95085, "exp": )" +
            end + "}";
    TellGame(R"({"offers": {)" + offers + "}}");
    PanelsManager::Show(PanelType::Shop, ShopPanelScrollToSpecialsConfig());
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::Shop, "", [] { PanelsManager::Show(PanelType::Shop, ShopPanelScrollToFeaturedConfig()); }},
    {PanelType::Shop, "gems", [] { PanelsManager::Show(PanelType::Shop, ShopPanelScrollToGemsConfig()); }},
    {PanelType::Shop, "energy",
     [] { PanelsManager::Show(PanelType::Shop, ShopPanelScrollToEnergyConfig()); }},
    {PanelType::ChainOfferPanel, "",
     [] { PanelsManager::Show(PanelType::ChainOfferPanel, ChainOfferPanelConfig{Offers().GetOffer(9)}); }},
    {PanelType::FlashOfferPopup, "",
     [] {
         PanelsManager::Show(PanelType::FlashOfferPopup, FlashOfferPopupConfig{Offers().GetOffer(6), {}});
     }},
    {PanelType::FlashOfferPopup, "kit",
     [] {
         PanelsManager::Show(PanelType::FlashOfferPopup, FlashOfferPopupConfig{Offers().GetOffer(7), {}});
     }},
    {PanelType::EnergyBattleOffer, "",
     [] {
         PanelsManager::Show(PanelType::EnergyBattleOffer,
                             EnergyBattleOfferConfig{Offers().energyOffers.GetPromoOffer()});
     }},
    {PanelType::Shop, "gift-taken",
     [] {
         TellGame(R"({"offers": {"5": {"cnt": 1}, "21": {"cnt": 1}}})");
         PanelsManager::Show(PanelType::Shop, ShopPanelScrollToFeaturedConfig());
     }},
    {PanelType::Shop, "many", ShowManyOffers},
};

}  // namespace

std::span<const PanelPicture> ShopPictures() {
    return PICTURES;
}

}  // namespace client
