#include "client/core/PanelOpenedListener.h"

#include "client/core/PanelsManager.h"

namespace client {

void PanelOpenedListener::Describe(engine::Descriptor<PanelOpenedListener>& d) {
    d.RequiredFields<&PanelOpenedListener::_type, &PanelOpenedListener::_switch>();
}

void PanelOpenedListener::Awake() {
    auto* const manager = GameServices::GetService<PanelsManager>();
    if (!manager) return;
    manager->PanelOpenedEvent().Subscribe<&PanelOpenedListener::OnPanelOpened>(this);
    manager->PanelClosedEvent().Subscribe<&PanelOpenedListener::OnPanelClosed>(this);
}

void PanelOpenedListener::OnPanelOpened(const Panel& panel) {
    if (panel.Type() == _type) _switch->SetState(1);
}

void PanelOpenedListener::OnPanelClosed(const Panel& panel) {
    if (panel.Type() == _type) _switch->SetState(0);
}

}  // namespace client
