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
    if (panel.Settings().isFullScreen && panel.Settings().showsBottomMenu) _isOpen = false;
    Follow(panel.Type(), true);
}

void PanelOpenedListener::OnPanelClosed(const Panel& panel) {
    // Keep the appearance when a screen closes, because the menu may be fading out together with it. The next
    // screen with a bottom menu resets it.
    if (!panel.Settings().isFullScreen) Follow(panel.Type(), false);
}

void PanelOpenedListener::Follow(PanelType type, bool isOpen) {
    if (type == _type)
        _isOpen = isOpen;
    else if (isOpen && std::ranges::find(_unless, type) != _unless.end())
        _openExceptions.insert(type);
    else
        _openExceptions.erase(type);
    _switch->SetState(_isOpen && _openExceptions.empty());
}

}  // namespace client
