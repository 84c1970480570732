/*
 * Shows one flash offer and closes when the rewards of its purchase are closed. Setup gives the
 * terms the offer and a callback to ShowOffer, which fills the rest of the popup and also accepts
 * a null offer.
 */
#include "client/shop/FlashOfferPopup.h"

#include "framework/core/Bind.h"
#include "game/rules/Offer.h"

namespace client {

void FlashOfferPopup::Describe(engine::Descriptor<FlashOfferPopup>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&FlashOfferPopup::_terms, &FlashOfferPopup::_background, &FlashOfferPopup::_name,
                     &FlashOfferPopup::_oldPrice, &FlashOfferPopup::_oldPriceSwitch,
                     &FlashOfferPopup::_rewards>();
    d.Methods<&FlashOfferPopup::Buy>();
}

void FlashOfferPopup::Buy() {
    _terms->Buy(
        {.onRewardsClosed = framework::Bind<&FlashOfferPopup::Close>(this), .showsFreeRewards = true});
}

void FlashOfferPopup::Setup(const FlashOfferPopupConfig& config) {
    // This override hides the base version, which has to be called explicitly.
    HomePopup::Setup(config);
    _terms->Setup(config.offer, [this](const game::Offer* offer) { ShowOffer(offer); });
}

void FlashOfferPopup::ShowOffer(const game::Offer* offer) {
    const auto* const data = offer ? offer->Data() : nullptr;
    _background->Setup(offer ? offer->PopupAssetId() : 0);
    _name->Setup(data ? ValueOf(data->text1).value_or("") : "", "");
    _name->SetText();
    _rewards->SetActive(!data || !data->HideRewardsOnFlashPopup());

    const auto replaced = offer ? offer->ReplacedOffer() : nullptr;
    // A price of 300 against a replaced 500 turns the old price on; equal prices leave it off.
    const bool isCheaper = replaced && offer->Price() < ValueOf(replaced->price);
    _oldPriceSwitch->SetState(isCheaper);
    // `isCheaper` implies that `replaced` is not null, so no offer is built from a null pointer.
    _oldPrice->ShowOffer(isCheaper ? std::make_shared<game::Offer>(replaced) : nullptr);
}

}  // namespace client
