#include "engine/canvas/Button.h"

namespace engine {

void Button::Describe(Descriptor<Button>& d) {
    d.Base<Selectable>();
    d.Event("onClick", &Button::_clicked);
}

void Button::OnPointerClick(PointerEvent& /*event*/) {
    if (IsActiveAndEnabled() && IsInteractable()) _clicked.Raise();
}

}  // namespace engine
