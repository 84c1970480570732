#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/network/NetworkStatusEvent.h"

namespace client {

/// Tells the player when there has been no connection for a moment.
class NetworkNotifier final : public engine::Component, public framework::Listens<game::NetworkStatusEvent> {
public:
    static void Describe(engine::Descriptor<NetworkNotifier>& d);

    void OnEvent(const game::NetworkStatusEvent& event) override;

private:
    void Awake() override { Listen(this); }

    engine::Routine ShowLater();

    engine::Ref<framework::MultiSwitch> _switch;
    bool _isErrorState = false;
    engine::RoutineHandle _showing;
};

}  // namespace client
