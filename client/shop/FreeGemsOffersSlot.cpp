/*
 * Shows an offer with either its button or a countdown to the player's daily reload. Setup needs
 * an offer that is not null, and passes it to the terms for Buy.
 */
#include "client/shop/FreeGemsOffersSlot.h"

#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/Offer.h"

namespace client {

void FreeGemsOffersSlot::Describe(engine::Descriptor<FreeGemsOffersSlot>& d) {
    d.RequiredFields<&FreeGemsOffersSlot::_terms, &FreeGemsOffersSlot::_image, &FreeGemsOffersSlot::_timer,
                     &FreeGemsOffersSlot::_timerSwitch, &FreeGemsOffersSlot::_buttonSwitch>();
    d.Methods<&FreeGemsOffersSlot::Buy>();
}

void FreeGemsOffersSlot::Setup(std::shared_ptr<const game::Offer> offer) {
    using game::model::Player;
    using game::model::Root;
    _image->Setup(offer->GraphicAssetId());
    _timer->SetTimer(GameServices::GetCurrentTimestamp,
                     GameServices::Data(&Root::player, &Player::dailyReloadTimestamp), {});
    // The two switches are opposites, so the timer and the button take turns.
    _timerSwitch->SetState(!offer->CanBeBought());
    _buttonSwitch->SetState(offer->CanBeBought());
    // Moves the offer, so it must follow every line that reads it.
    _terms->Setup(std::move(offer));
}

}  // namespace client
