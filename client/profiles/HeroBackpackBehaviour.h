#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/ICustomService.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Lets the first tutorial mark the button that opens the hero's editor. Registered as a service while the
/// profile is shown.
class HeroBackpackBehaviour final : public engine::Component, public framework::ICustomService {
public:
    static void Describe(engine::Descriptor<HeroBackpackBehaviour>& d) {
        d.RequiredFields<&HeroBackpackBehaviour::_backpackSwitch>();
    }

    void ChangeBackpackState(bool state) { _backpackSwitch->SetState(state); }

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<framework::MultiSwitch> _backpackSwitch;
};

}  // namespace client
