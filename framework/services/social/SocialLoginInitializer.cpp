/*
 * Registers the platform sign-in as a service in the core locator; until the services are
 * initialized, the call returns without creating or registering anything.
 */
#include "framework/services/social/SocialLoginInitializer.h"

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/services/social/SocialLoginManager.h"

namespace framework {

void SocialLoginInitializer::Create(ISocialLoginStorage* storage) {
    if (!Services::Initialized()) return;
    ServiceLocator& core = *Services::Core();
    core.AddService<ISocialLoginManager>(std::make_shared<SocialLoginManager>(core.Logger(), storage));
}

}  // namespace framework
