#pragma once

#include <functional>

#include "client/services/AnalyticsInitializer.h"

namespace client {

/// Asks the player whether apps may follow them, and only then starts what would do so.
class AppTracking final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AppTracking>& d);

    /// Calls whatever the player answers.
    void ExecuteAfterUserResponse(std::function<void()> action);

private:
    engine::Ref<AnalyticsInitializer> _analyticsInitializer;
};

}  // namespace client
