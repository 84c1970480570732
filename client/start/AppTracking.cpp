#include "client/start/AppTracking.h"

#include "client/core/GameServices.h"
#include "client/services/AppTrackingFactory.h"
#include "client/services/IAppTracking.h"
#include "framework/core/Bind.h"

namespace client {

void AppTracking::Describe(engine::Descriptor<AppTracking>& d) {
    d.RequiredFields<&AppTracking::_analyticsInitializer>();
}

void AppTracking::ExecuteAfterUserResponse(std::function<void()> action) {
    if (!framework::Services::Initialized()) return;
    if (!GameServices::GetService<IAppTracking>()) AppTrackingFactory::Create();
    GameServices::GetService<IAppTracking>()->RequestTracking(framework::Bind(
        this, [this, action = std::move(action)] { _analyticsInitializer->Initialize(action); }));
}

}  // namespace client
