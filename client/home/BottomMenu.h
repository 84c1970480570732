#pragma once

#include "engine/data/Descriptor.h"

namespace client {

/// The menu at the lower edge. Most of its buttons just open their panel.
class BottomMenu final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BottomMenu>& d) { d.Methods<&BottomMenu::SearchGuilds>(); }

    /// With a way back.
    void SearchGuilds();
};

}  // namespace client
