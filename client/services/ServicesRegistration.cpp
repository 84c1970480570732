#include "client/services/ServicesRegistration.h"

#include "client/services/AudioManager.h"
#include "client/services/SocialLoginInitializer.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterServices(engine::TypeRegistry& types) {
    types.Add<AudioManager>();
    types.Add<SocialLoginInitializer>();
}

}  // namespace client
