/*
 * Links the popup to its terms, which carry out the purchase and report the offer whose picture is
 * to be shown. The popup itself only decides when to close.
 */
#include "client/shop/ChainOfferPanel.h"

#include "framework/core/Bind.h"
#include "game/rules/Offer.h"

namespace client {

void ChainOfferPanel::Describe(engine::Descriptor<ChainOfferPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&ChainOfferPanel::_terms, &ChainOfferPanel::_icon>();
    d.Methods<&ChainOfferPanel::Buy>();
}

void ChainOfferPanel::Buy() {
    const std::function<void()> close = framework::Bind<&ChainOfferPanel::Close>(this);
    _terms->Buy({.onEnd =
                     [close](PurchaseEnd end) {
                         // After a completed purchase the popup stays open here, and
                         // `onRewardsClosed` closes it later.
                         if (end != PurchaseEnd::Done) close();
                     },
                 .onRewardsClosed = close,
                 .showsFreeRewards = true,
                 .recommendsGuild = false});
}

void ChainOfferPanel::Setup(const ChainOfferPanelConfig& config) {
    // The reported offer may be null, and the icon is then set up with id 0.
    _terms->Setup(config.offer,
                  [this](const game::Offer* offer) { _icon->Setup(offer ? offer->GraphicAssetId() : 0); });
}

}  // namespace client
