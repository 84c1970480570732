#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace client {

/// Covers the whole game while a purchase is in progress. The cover disappears when the player has to update
/// the game or the server is closed, so that the player can leave these screens. The purchase then continues
/// after the next login.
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

    /// In state 1 while the player has to wait.
    engine::Ref<framework::MultiSwitch> _paymentInProgressSwitch;
    /// Whether the blocker must stay hidden until the game reconnects.
    bool _mustStayHidden = false;
};

}  // namespace client
