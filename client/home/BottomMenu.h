#pragma once

#include "engine/data/Descriptor.h"

namespace client {

/// The menu at the bottom of the screen. Most of its buttons open their panels without this class.
class BottomMenu final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BottomMenu>& d) { d.Methods<&BottomMenu::SearchGuilds>(); }

    /// Opens the guild search so that the player can return from it.
    void SearchGuilds();
};

}  // namespace client
