#include "client/services/PaymentBlocker.h"

namespace client {

void PaymentBlocker::Describe(engine::Descriptor<PaymentBlocker>& d) {
    d.RequiredFields<&PaymentBlocker::_paymentInProgressSwitch>();
}

void PaymentBlocker::OnEvent(const game::model::PaymentEventData& event) {
    _paymentInProgressSwitch->SetState(event.state == game::model::PaymentEventData::StateType::Started);
}

}  // namespace client
