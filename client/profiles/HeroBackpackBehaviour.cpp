/*
 * Offers itself as a service between OnEnable and OnDisable, and starts each time with the switch
 * at 0.
 */
#include "client/profiles/HeroBackpackBehaviour.h"

#include "client/core/GameServices.h"

namespace client {

void HeroBackpackBehaviour::OnEnable() {
    GameServices::AddService<HeroBackpackBehaviour>(this);
    ChangeBackpackState(false);
}

void HeroBackpackBehaviour::OnDisable() {
    GameServices::RemoveService<HeroBackpackBehaviour>();
}

}  // namespace client
