#include "engine/canvas/Button.h"

namespace engine {

void Button::Describe(Descriptor<Button>& d) {
    d.Base<Selectable>();
    d.Event("onClick", &Button::_clicked);
}

void Button::OnPointerClick(PointerEvent& /*event*/) {
    if (!IsActiveAndEnabled() || !IsInteractable()) return;
    _clicked.Raise();
    _answered.Raise();
}

}  // namespace engine
