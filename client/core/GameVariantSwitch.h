#pragma once

#include "client/core/GameServices.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Sets a switch to the game's variant, so that one template can contain what differs between the variants.
class GameVariantSwitch final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GameVariantSwitch>& d) {
        d.RequiredFields<&GameVariantSwitch::_switch>();
    }

private:
    void Awake() override { _switch->SetState(GameServices::GameName()); }

    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
