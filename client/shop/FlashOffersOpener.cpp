/*
 * Opens the popup of the first flash offer that the player has not seen, unless the moment is bad.
 * OpenPopup reports false at once if there is nothing to open. Otherwise the offer's id joins the
 * seen list when the opening is reported, so that a later call moves on to the next offer.
 */
#include "client/shop/FlashOffersOpener.h"

#include <algorithm>

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/core/ShopPanelConfigs.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"
#include "game/rules/PlayerOffers.h"

namespace client {
namespace {

/// Whether offers would disturb the player: in a tutorial or during the guild's battle. The server can allow
/// them in battles.
bool IsBadMoment() {
    if (GameServices::IsAnyTutorialActive()) return true;
    const auto* const settings = GameServices::Data(&game::model::Root::staticGameSettings);
    // Missing settings count as permission, so then only a tutorial holds offers back.
    if (!settings || settings->showOfferPopupDuringSkirmish) return false;
    const auto battle = FindCurrentBattle(MyGuildId());
    return battle && IsBadMomentForPopups(*battle);
}

game::PlayerOffers::Item FindUnseenOffer() {
    auto* const game = GameServices::Gameplay();
    const auto* const localData = GameServices::LocalData();
    if (!game || !localData) return nullptr;
    const auto& seen = localData->seenFlashOfferPopups;
    // The list's order decides: if 7, 8 and 9 all have popups and 7 has been seen, 8 is returned.
    for (const auto& offer : game->PlayerOffers().flashOffers.Get())
        if (offer->Data() && offer->Data()->ShowPromoPopup() &&
            std::ranges::find(seen, offer->Id()) == seen.end())
            return offer;
    return nullptr;
}

}  // namespace

void FlashOffersOpener::OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) {
    const auto offer = IsBadMoment() ? nullptr : FindUnseenOffer();
    if (!offer) return onOpen(false);
    // From here on `onOpen` has been moved into the lambda and must be called through it.
    const auto remember = [onOpen = std::move(onOpen), id = offer->Id()](bool isOpened) {
        auto* const localData = GameServices::LocalData();
        // An offer whose popup did not open is not recorded, so it can be tried again.
        if (isOpened && localData) localData->seenFlashOfferPopups.push_back(id);
        onOpen(isOpened);
    };
    Open(PanelType::FlashOfferPopup, framework::MakeConfig(FlashOfferPopupConfig{offer, std::move(onClose)}),
         remember);
}

}  // namespace client
