#pragma once

#include <functional>

#include "client/services/AnalyticsInitializer.h"

namespace client {

/// Requests permission to track the player, and starts the outside services without waiting for the response.
class AppTracking final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AppTracking>& d);

    /// Calls `action` when the services have started. Later calls don't wait for the services. In spite of
    /// its name, this function never waits for the player's response.
    void ExecuteAfterUserResponse(std::function<void()> action);

private:
    engine::Ref<AnalyticsInitializer> _analyticsInitializer;
};

}  // namespace client
