#include "client/battle/GiftSendPanel.h"

#include "client/core/GameServices.h"
#include "game/model/Root.h"

namespace client {

void GiftSendPanel::Describe(engine::Descriptor<GiftSendPanel>& d) {
    d.Base<GamePanel>();
    d.Fields<&GiftSendPanel::_presenters>();
    d.Methods<&GiftSendPanel::AfterGiftSend>();
}

void GiftSendPanel::OnSetup(const framework::PanelConfig* /*config*/, int /*tabIndex*/) {
    GiftPresenter::FillCards(_presenters, GameServices::Data(&game::model::Root::giftSelect));
}

void GiftSelectSetter::Describe(engine::Descriptor<GiftSelectSetter>& d) {
    d.Fields<&GiftSelectSetter::_presenters>();
    d.Methods<&GiftSelectSetter::OnGiftSend>();
}

void GiftSelectSetter::OnGiftSend() {
    for (const auto& card : _presenters)
        if (card) card->Owner().SetActive(false);
}

void GiftSelectSetter::OnEvent(const game::model::GiftSelect& choices) {
    GiftPresenter::FillCards(_presenters, &choices);
}

}  // namespace client
