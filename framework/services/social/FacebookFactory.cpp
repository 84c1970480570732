/*
 * Builds the `FacebookService` from the core's logger and the app tracking, which may be absent,
 * and registers it; without initialized services nothing is registered.
 */
#include "framework/services/social/FacebookFactory.h"

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/services/analytics/IAppTracking.h"
#include "framework/services/social/FacebookService.h"

namespace framework {

void FacebookFactory::Create() {
    if (!Services::Initialized()) return;
    ServiceLocator& core = *Services::Core();
    core.AddService<IFacebook>(
        std::make_shared<FacebookService>(core.Logger(), core.TryGetService<IAppTracking>()));
}

}  // namespace framework
