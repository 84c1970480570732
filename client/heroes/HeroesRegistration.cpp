#include "client/heroes/HeroesRegistration.h"

#include "client/heroes/HeroRenderer.h"
#include "client/heroes/UserAvatar.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHeroes(engine::TypeRegistry& types) {
    types.Add<HeroRenderer, UserAvatar>();
}

}  // namespace client
