#pragma once

#include "engine/data/Descriptor.h"

namespace client {

/// Lets a button open the page of the player's own guild.
class SwitchToMyGuildPanel final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SwitchToMyGuildPanel>& d);

    void SwitchPanel();
};

}  // namespace client
