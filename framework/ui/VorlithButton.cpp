/*
 * Extends the engine's button with a way to replace its click listeners and with a reset of its
 * look after group changes.
 */
#include "framework/ui/VorlithButton.h"

#include <utility>

namespace framework {

void VorlithButton::Describe(engine::Descriptor<VorlithButton>& d) {
    d.Base<engine::Button>();
}

void VorlithButton::SetOnlyClickedAction(std::function<void()> clickedCallback) {
    Clicked().Clear();
    // An empty callback just removes the old listeners.
    if (clickedCallback) Clicked().Subscribe(std::move(clickedCallback));
}

void VorlithButton::OnGroupChanged() {
    engine::Button::OnGroupChanged();
    if (IsActiveAndEnabled() && IsInteractable()) ShowState(State::Normal, false);
}

}  // namespace framework
