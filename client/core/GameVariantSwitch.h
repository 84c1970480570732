#pragma once

#include "client/core/GameServices.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Tells a switch which variant of the game this is, so that a template can hold what each of them shows.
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
