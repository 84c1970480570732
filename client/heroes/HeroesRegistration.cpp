/*
 * Makes the component and asset types of the hero views known to the engine's type registry, so
 * that renderers, avatars, online markers and mounts can be found there. Nothing is created here:
 * the function only passes type lists to the registry it's given.
 */
#include "client/core/Registration.h"

#include "client/heroes/GuildMembersOnline.h"
#include "client/heroes/HeroAvatar.h"
#include "client/heroes/HeroAvatarRenderer.h"
#include "client/heroes/HeroLookChangedSounds.h"
#include "client/heroes/HeroLooks.h"
#include "client/heroes/HeroOffScreenDisabler.h"
#include "client/heroes/LastOnlineTimeIndicator.h"
#include "client/heroes/MountBehaviour.h"
#include "client/heroes/MyHeroRenderer.h"
#include "client/heroes/OnlineMarkers.h"
#include "client/heroes/UserAvatar.h"
#include "client/heroes/UserAvatars.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHeroes(engine::TypeRegistry& types) {
    types.Add<HeroLooks, HeroRenderer, HeroRendererInstance, HeroAnimator, MountBehaviour, MyHeroRenderer,
              UserAvatar, UserAvatars, OnlineMarkers, GuildMembersOnline, LastOnlineTimeIndicator>();
    types.Add<HeroAvatarRenderer, HeroImage, MyHeroImage, HeroAvatar, MyHeroName>();
    types.Add<HeroOffScreenDisabler, HeroLocation, HeroLookChangedSounds, DrovikanRenderer,
              DrovikanRendererInstance>();
    // `HeroRendererInstance` holds its `HeroLookSettings` as shared constant data, not as a
    // component, hence the separate call for assets.
    types.AddAssets<HeroLookSettings, DrovikanRendererData>();
}

}  // namespace client
