/*
 * Exposes the panel type as a required field and `SwitchPanel` as a method, which hands that type
 * to `PanelsManager`.
 */
#include "client/core/SwitchToPanel.h"

#include "client/core/PanelsManager.h"

namespace client {

void SwitchToPanel::Describe(engine::Descriptor<SwitchToPanel>& d) {
    d.RequiredFields<&SwitchToPanel::_panelType>();
    d.Methods<&SwitchToPanel::SwitchPanel>();
}

void SwitchToPanel::SwitchPanel() {
    PanelsManager::Show(_panelType);
}

}  // namespace client
