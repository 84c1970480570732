#include "client/services/TapSounds.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Toggle.h"
#include "engine/core/Engine.h"
#include "engine/core/Node.h"

namespace client {

void TapSounds::Describe(engine::Descriptor<TapSounds>& d) {
    d.RequiredFields<&TapSounds::_button, &TapSounds::_toggle>();
}

void TapSounds::Awake() {
    GetEngine().Get<engine::EventSystem>().Tapped().Subscribe<&TapSounds::OnTapped>(this);
}

void TapSounds::OnTapped(engine::Node& node) {
    const auto* const tapped = node.Get<engine::Selectable>();
    if (!tapped || !tapped->IsActiveAndEnabled() || !tapped->IsInteractable()) return;
    if (dynamic_cast<const engine::Toggle*>(tapped)) return _toggle->Play();
    if (dynamic_cast<const engine::Button*>(tapped)) _button->Play();
}

}  // namespace client
