/*
 * Subscribes to the event system's taps and plays one of two sounds, depending on whether the
 * tapped node holds a toggle or a button. Nodes that are disabled, not interactable or already act
 * on the press stay silent.
 */
#include "client/services/TapSounds.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Toggle.h"
#include "engine/core/Engine.h"
#include "engine/core/Node.h"

namespace client {
namespace {

/// Whether something happens as soon as the node is pressed, as with the button that throws the dice.
bool ActsOnPress(const engine::Node& node) {
    // A Selectable that handles presses doesn't count, so only some other component on the node
    // can silence the tap.
    return std::ranges::any_of(node.Components(), [](const auto& component) {
        return dynamic_cast<const engine::IPointerDown*>(component.get()) &&
               !dynamic_cast<const engine::Selectable*>(component.get());
    });
}

}  // namespace

void TapSounds::Describe(engine::Descriptor<TapSounds>& d) {
    d.RequiredFields<&TapSounds::_button, &TapSounds::_toggle>();
}

void TapSounds::Awake() {
    GetEngine().Get<engine::EventSystem>().Tapped().Subscribe<&TapSounds::OnTapped>(this);
}

void TapSounds::OnTapped(engine::Node& node) {
    const auto* const tapped = node.Get<engine::Selectable>();
    if (!tapped || !tapped->IsActiveAndEnabled() || !tapped->IsInteractable() || ActsOnPress(node)) return;
    // A Selectable that is neither a toggle nor a button makes no sound.
    if (dynamic_cast<const engine::Toggle*>(tapped)) return _toggle->Play();
    if (dynamic_cast<const engine::Button*>(tapped)) _button->Play();
}

}  // namespace client
