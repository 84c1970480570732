#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace client {

/// Lies over the whole game while a purchase is under way.
class PaymentBlocker final : public engine::Component,
                             public framework::Listens<game::model::PaymentEventData> {
public:
    static void Describe(engine::Descriptor<PaymentBlocker>& d);

    void OnEvent(const game::model::PaymentEventData& event) override;

private:
    void Awake() override { Listen(this); }

    /// In state 1 while the player waits.
    engine::Ref<framework::MultiSwitch> _paymentInProgressSwitch;
};

}  // namespace client
