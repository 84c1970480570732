#pragma once

#include "framework/core/ICustomService.h"
#include "game/actions/SocialActions.h"

namespace client {

/// Knows where the player is signed in on this device, besides the game itself.
class IPlatformAccounts : public framework::ICustomService {
public:
    virtual game::PlatformIds SignedIn() const = 0;
};

}  // namespace client
