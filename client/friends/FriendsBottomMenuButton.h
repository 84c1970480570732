#pragma once

#include "engine/data/Descriptor.h"

namespace client {

/// Opens the friends panel if the player's account is linked with Facebook on this device, otherwise the
/// panel that links it. Does nothing if the server's settings disable friends.
class FriendsBottomMenuButton final : public engine::Component {
public:
    static void Describe(engine::Descriptor<FriendsBottomMenuButton>& d) {
        d.Methods<&FriendsBottomMenuButton::OnClick>();
    }

    void OnClick();
};

}  // namespace client
