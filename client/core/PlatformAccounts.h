#pragma once

#include <string>

#include "game/actions/SocialActions.h"

namespace client {

/// An account of the sign-in that this device's platform has.
game::PlatformIds PlatformAccount(std::string userId);

/// Where the player is signed in on this device, besides the game itself.
game::PlatformIds SignedInAccounts();

}  // namespace client
