#pragma once

#include "engine/core/Component.h"
#include "framework/core/Listens.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class MaintenanceUpcoming;
}

namespace client {

/// Counts down to an announced maintenance.
class MaintenanceUpcoming final : public engine::Component,
                                  public framework::Listens<game::model::MaintenanceUpcoming> {
public:
    static void Describe(engine::Descriptor<MaintenanceUpcoming>& d);

    void OnEvent(const game::model::MaintenanceUpcoming& start) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    void OnStarted();

    /// In state 1 while a maintenance is to come.
    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
};

}  // namespace client
