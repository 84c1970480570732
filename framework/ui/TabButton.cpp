#include "framework/ui/TabButton.h"

namespace framework {

void TabButton::Describe(engine::Descriptor<TabButton>& d) {
    d.Field("_isSelectedSwitch", &TabButton::_isSelectedSwitch);
    d.Event("_buttonSelectedEvent", &TabButton::_buttonSelectedEvent);
    d.Method("OnButtonClicked", &TabButton::OnButtonClicked);
}

void TabButton::SetIsSelected(bool isActive) {
    if (_isSelectedSwitch) _isSelectedSwitch->SetState(isActive);
    if (isActive) _buttonSelectedEvent.Raise();
}

void TabButtonGeneric::Describe(engine::Descriptor<TabButtonGeneric>& d) {
    d.Base<TabButton>();
    d.Field("_index", &TabButtonGeneric::_index);
}

}  // namespace framework
