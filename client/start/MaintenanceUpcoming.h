#pragma once

#include <cstdint>

#include "client/core/Refreshed.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class MaintenanceUpcoming;
}

namespace client {

/// Counts down to an announced maintenance, unless it is called off. At the end, asks the server whether the
/// maintenance has begun, except during a tutorial.
class MaintenanceUpcoming final : public Refreshed<game::model::MaintenanceUpcoming> {
public:
    static void Describe(engine::Descriptor<MaintenanceUpcoming>& d);

    void Refresh() override;

private:
    void OnStarted();

    /// 1 from the announcement of a maintenance until its start.
    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    /// The announced start at the last refresh, or 0 if there was none.
    std::int64_t _start = 0;
};

}  // namespace client
