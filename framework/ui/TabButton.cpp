/*
 * Passes a button's selected state to its optional switch. A click only tells the listeners; the
 * state changes when SetIsSelected is called.
 */
#include "framework/ui/TabButton.h"

namespace framework {

void TabButton::Describe(engine::Descriptor<TabButton>& d) {
    d.Fields<&TabButton::_isSelectedSwitch, &TabButton::_buttonSelectedEvent>();
    d.Methods<&TabButton::OnButtonClicked>();
}

void TabButton::SetIsSelected(bool isActive) {
    if (_isSelectedSwitch) _isSelectedSwitch->SetState(isActive);
    // Deselecting raises no event.
    if (isActive) _buttonSelectedEvent.Raise();
}

void TabButtonGeneric::Describe(engine::Descriptor<TabButtonGeneric>& d) {
    d.Base<TabButton>();
    d.Fields<&TabButtonGeneric::_index>();
}

}  // namespace framework
