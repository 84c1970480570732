#pragma once

#include <functional>

#include "client/services/AnalyticsInitializer.h"

namespace client {

/// Asks whether the player allows tracking. Starts the outside services only after the answer.
class AppTracking final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AppTracking>& d);

    /// Calls `action` when the services have started, whatever the player has answered. Later calls don't
    /// wait for the services.
    void ExecuteAfterUserResponse(std::function<void()> action);

private:
    engine::Ref<AnalyticsInitializer> _analyticsInitializer;
};

}  // namespace client
