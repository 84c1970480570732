/*
 * Turns key presses into calls of the window's methods through a table, so another key needs only
 * another row. The result tells whether the key was in the table.
 */
#include "framework/console/ConsoleKeys.h"

namespace framework {

using engine::Key;

void ConsoleKeys::Describe(engine::Descriptor<ConsoleKeys>& d) {
    d.RequiredFields<&ConsoleKeys::_console>();
}

bool ConsoleKeys::OnKeyInput(const engine::InputEvent& event) {
    static constexpr std::pair<Key, void (ConsoleBehaviour::*)()> ACTIONS[] = {
        {Key::Tab, &ConsoleBehaviour::Complete},     {Key::Up, &ConsoleBehaviour::PrevCommand},
        {Key::Down, &ConsoleBehaviour::NextCommand}, {Key::Escape, &ConsoleBehaviour::Close},
        {Key::Backquote, &ConsoleBehaviour::Close},
    };
    // Other events of the same keys must not run the action again.
    if (event.kind != engine::InputKind::KeyDown) return false;
    for (const auto& [key, action] : ACTIONS) {
        if (key != event.key) continue;
        (*_console.*action)();
        return true;
    }
    return false;
}

}  // namespace framework
