/*
 * Sets the cover from two kinds of events: a started payment shows it, and a payment event with
 * another state hides it.
 */
#include "client/services/PaymentBlocker.h"

namespace client {

void PaymentBlocker::Describe(engine::Descriptor<PaymentBlocker>& d) {
    d.RequiredFields<&PaymentBlocker::_paymentInProgressSwitch>();
}

void PaymentBlocker::OnEvent(const game::model::PaymentEventData& event) {
    Cover(event.state == game::model::PaymentEventData::StateType::Started && !_mustStayHidden);
}

void PaymentBlocker::OnEvent(const game::model::GameStateEventData& event) {
    using game::model::GameState;
    // This only lifts the block. The cover stays as it is until the next payment event.
    if (event.state == GameState::SoftReloadStarted) _mustStayHidden = false;
    if (event.state != GameState::UpdateRequired && event.state != GameState::Maintenance) return;
    _mustStayHidden = true;
    Cover(false);
}

void PaymentBlocker::Cover(bool isWaiting) {
    _paymentInProgressSwitch->SetState(isWaiting ? 1 : 0);
}

}  // namespace client
