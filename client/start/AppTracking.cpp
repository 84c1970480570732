/*
 * Requests tracking permission through a service that it creates on first use, and starts the
 * analytics services from the request's callback.
 */
#include "client/start/AppTracking.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "framework/services/analytics/AppTracking.h"

namespace client {

void AppTracking::Describe(engine::Descriptor<AppTracking>& d) {
    d.RequiredFields<&AppTracking::_analyticsInitializer>();
}

void AppTracking::ExecuteAfterUserResponse(std::function<void()> action) {
    // Before the framework is initialized, this returns without calling `action`, so call it
    // later.
    if (!framework::Services::Initialized()) return;
    if (!GameServices::GetService<framework::IAppTracking>()) framework::AppTrackingFactory::Create();
    GameServices::GetService<framework::IAppTracking>()->RequestTracking(framework::Bind(
        this, [this, action = std::move(action)] { _analyticsInitializer->Initialize(action); }));
}

}  // namespace client
