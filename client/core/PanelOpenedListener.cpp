#include "client/core/PanelOpenedListener.h"

#include <algorithm>

#include "client/core/PanelsManager.h"

namespace client {

void PanelOpenedListener::Describe(engine::Descriptor<PanelOpenedListener>& d) {
    d.RequiredFields<&PanelOpenedListener::_type, &PanelOpenedListener::_switch>();
    d.Fields<&PanelOpenedListener::_unless>();
}

void PanelOpenedListener::Awake() {
    auto* const manager = GameServices::GetService<PanelsManager>();
    if (!manager) return;
    manager->PanelOpenedEvent().Subscribe<&PanelOpenedListener::OnPanelOpened>(this);
    manager->PanelClosedEvent().Subscribe<&PanelOpenedListener::OnPanelClosed>(this);
}

void PanelOpenedListener::OnPanelOpened(const Panel& panel) {
    Follow(panel.Type(), true);
}

void PanelOpenedListener::OnPanelClosed(const Panel& panel) {
    Follow(panel.Type(), false);
}

void PanelOpenedListener::Follow(PanelType type, bool isOpen) {
    if (type == _type)
        _isOpen = isOpen;
    else if (std::ranges::find(_unless, type) == _unless.end())
        return;
    else if (isOpen)
        _instead.insert(type);
    else
        _instead.erase(type);
    _switch->SetState(_isOpen && _instead.empty());
}

}  // namespace client
