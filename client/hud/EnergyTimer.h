#pragma once

#include "client/core/Refreshed.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "game/model/Player.h"

namespace client {

/// Countdowns to the next unit of energy and to full energy, and the time of the last renewal. All parts are
/// optional, and hidden while energy is full.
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
