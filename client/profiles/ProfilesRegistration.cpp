#include "client/profiles/ProfilesRegistration.h"

#include "client/profiles/HeroPreviewPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterProfiles(engine::TypeRegistry& types) {
    types.Add<HeroPreviewPanel>();
}

}  // namespace client
