#include "client/heroes/HeroesRegistration.h"

#include "client/heroes/GuildMembersOnline.h"
#include "client/heroes/HeroLooks.h"
#include "client/heroes/LastOnlineTimeIndicator.h"
#include "client/heroes/MountBehaviour.h"
#include "client/heroes/MyHeroRenderer.h"
#include "client/heroes/OnlineMarkers.h"
#include "client/heroes/UserAvatar.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHeroes(engine::TypeRegistry& types) {
    types.Add<HeroLooks, HeroRenderer, HeroRendererInstance, HeroAnimator, MountBehaviour, MyHeroRenderer,
              UserAvatar, OnlineMarkers, GuildMembersOnline, LastOnlineTimeIndicator>();
    types.AddAssets<HeroLookSettings>();
}

}  // namespace client
