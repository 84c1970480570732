#pragma once

#include "client/core/Refreshed.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "game/model/Player.h"

namespace client {

/// Shows when energy is renewed, unless it's full. All parts are optional.
class EnergyTimer final : public Refreshed<game::model::Player> {
public:
    static void Describe(engine::Descriptor<EnergyTimer>& d);

    void Refresh() override;

private:
    void ShowLastRenewal();

    engine::Ref<framework::GenericTimerBehaviour> _timerToMax;
    engine::Ref<framework::GenericTimerBehaviour> _timerToNext;
    engine::Ref<framework::TextSetter> _lastRenew;
};

}  // namespace client
