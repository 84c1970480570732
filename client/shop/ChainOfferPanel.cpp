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
                         if (end != PurchaseEnd::Done) close();
                     },
                 .onRewardsClosed = close,
                 .showsFreeRewards = true,
                 .recommendsGuild = false});
}

void ChainOfferPanel::OnEvent(const game::model::UpdateOffersEventData&) {
    // One that has been taken back stays as it was, and says so at a tap.
    if (const auto offer = _terms->Offer(); offer && offer->Data()) ShowOffer(offer);
}

void ChainOfferPanel::Setup(const ChainOfferPanelConfig& config) {
    ShowOffer(config.offer);
}

void ChainOfferPanel::ShowOffer(std::shared_ptr<const game::Offer> offer) {
    _terms->Setup(offer);
    _icon->Setup(offer ? offer->GraphicAssetId() : 0);
}

}  // namespace client
