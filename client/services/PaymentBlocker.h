#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace client {

/// Lies over the whole game while a purchase is under way. When the player has to update or the server is
/// closed, it leaves them the way out: the purchase goes on with the next login.
class PaymentBlocker final
    : public engine::Component,
      public framework::Listens<game::model::PaymentEventData, game::model::GameStateEventData> {
public:
    static void Describe(engine::Descriptor<PaymentBlocker>& d);

    void OnEvent(const game::model::PaymentEventData& event) override;
    void OnEvent(const game::model::GameStateEventData& event) override;

private:
    void Awake() override { Listen(this); }
    void Cover(bool isWaiting);

    /// In state 1 while the player waits.
    engine::Ref<framework::MultiSwitch> _paymentInProgressSwitch;
    /// Until the game loads anew.
    bool _isStayingAway = false;
};

}  // namespace client
