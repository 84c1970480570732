#pragma once

#include <string>

#include "game/actions/SocialActions.h"

namespace client {

/// The account that `userId` has with the sign-in of this device's platform. Empty on platforms without one.
game::PlatformIds PlatformAccount(std::string userId);

/// The accounts with which the player is signed in to outside services on this device.
game::PlatformIds SignedInAccounts();

}  // namespace client
