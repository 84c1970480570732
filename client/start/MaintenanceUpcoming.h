#pragma once

#include "client/core/Refreshed.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class MaintenanceUpcoming;
}

namespace client {

/// Counts down to an announced maintenance.
class MaintenanceUpcoming final : public Refreshed<game::model::MaintenanceUpcoming> {
public:
    static void Describe(engine::Descriptor<MaintenanceUpcoming>& d);

    void Refresh() override;

private:
    void OnStarted();

    /// 1 from the announcement of a maintenance until its start.
    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
};

}  // namespace client
