/*
 * Shows or toggles the console's window node through the launcher that woke last, whichever
 * launcher the call is made on. The backquote key toggles it as well. Without such a launcher or a
 * window node, nothing happens.
 */
#include "framework/console/Launcher.h"

#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"

namespace framework {

void Launcher::Describe(engine::Descriptor<Launcher>& d) {
    d.Fields<&Launcher::_consoleObject>();
    d.Methods<&Launcher::Show, &Launcher::Toggle>();
}

void Launcher::Show() {
    if (_instance && _instance->_consoleObject) _instance->_consoleObject->SetActive(true);
}

void Launcher::Toggle() {
    if (!_instance || !_instance->_consoleObject) return;
    engine::Node& window = *_instance->_consoleObject;
    window.SetActive(!window.IsActiveSelf());
}

void Launcher::Update() {
    if (GetEngine().Get<engine::EventSystem>().WentDown(engine::Key::Backquote)) Toggle();
}

}  // namespace framework
