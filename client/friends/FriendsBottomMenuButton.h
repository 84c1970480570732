#pragma once

#include "engine/data/Descriptor.h"

namespace client {

/// Opens the friends panel, or the one that links a Facebook account if none is linked yet.
class FriendsBottomMenuButton final : public engine::Component {
public:
    static void Describe(engine::Descriptor<FriendsBottomMenuButton>& d) {
        d.Methods<&FriendsBottomMenuButton::OnClick>();
    }

    void OnClick();
};

}  // namespace client
