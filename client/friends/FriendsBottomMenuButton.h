#pragma once

#include "engine/data/Descriptor.h"

namespace client {

/// The way to the player's friends, or first to linking the account that has them.
class FriendsBottomMenuButton final : public engine::Component {
public:
    static void Describe(engine::Descriptor<FriendsBottomMenuButton>& d) {
        d.Methods<&FriendsBottomMenuButton::OnClick>();
    }

    void OnClick();
};

}  // namespace client
