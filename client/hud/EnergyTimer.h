#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class Player;
}

namespace client {

/// Shows when energy renews, as long as it isn't full. Every part may be left out.
class EnergyTimer final : public engine::Component, public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<EnergyTimer>& d);

    void OnEvent(const game::model::Player&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    void ShowLastRenewal();

    engine::Ref<framework::GenericTimerBehaviour> _timerToMax;
    engine::Ref<framework::GenericTimerBehaviour> _timerToNext;
    engine::Ref<framework::TextSetter> _lastRenew;
};

}  // namespace client
