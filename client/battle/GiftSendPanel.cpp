/*
 * Fills gift cards in two ways: the panel reads the stored choices on setup, while the separate
 * component refills its cards from each event that arrives while it is enabled.
 */
#include "client/battle/GiftSendPanel.h"

#include "client/core/GameServices.h"
#include "game/model/Root.h"

namespace client {

void GiftSendPanel::Describe(engine::Descriptor<GiftSendPanel>& d) {
    d.Base<GamePanel>();
    d.Fields<&GiftSendPanel::_presenters>();
    d.Methods<&GiftSendPanel::ShowGift, &GiftSendPanel::AfterGiftSend>();
}

void GiftSendPanel::ShowGift(std::int32_t number) {
    // Show and Hide ignore a card in the opposite state, so all return to idle first. Number 2
    // then highlights index 1.
    for (const auto& card : _presenters) card->Idle();
    for (std::int32_t i = 0; i < std::ssize(_presenters); ++i) {
        GiftPresenter& card = *_presenters[static_cast<std::size_t>(i)];
        i + 1 == number ? card.Show() : card.Hide();
    }
}

void GiftSendPanel::OnSetup(const framework::PanelConfig* /*config*/, int /*tabIndex*/) {
    GiftPresenter::FillCards(_presenters, GameServices::Data(&game::model::Root::giftSelect));
}

void GiftSelectSetter::Describe(engine::Descriptor<GiftSelectSetter>& d) {
    d.Fields<&GiftSelectSetter::_presenters>();
    d.Methods<&GiftSelectSetter::OnGiftSend>();
}

void GiftSelectSetter::OnGiftSend() {
    // Setup activates the cards again when the next choices arrive.
    for (const auto& card : _presenters)
        if (card) card->Owner().SetActive(false);
}

void GiftSelectSetter::OnEvent(const game::model::GiftSelect& choices) {
    GiftPresenter::FillCards(_presenters, &choices);
}

}  // namespace client
