#pragma once

#include <string>

#include "game/actions/SocialActions.h"

namespace client {

/// The player's account on this device's platform, such as Google Play. `userId` is its id. Empty on
/// platforms without such accounts.
game::PlatformIds PlatformAccount(std::string userId);

/// The accounts with which the player is signed in to outside services on this device.
game::PlatformIds SignedInAccounts();

}  // namespace client
