#include "game/console/SeverCommandResponseConnector.h"

namespace game {

void SeverCommandResponseConnector::OnEvent(const model::Console& console) {
    const auto shell = _shellReference.lock();
    // The list of commands is a response, too, but it has been cleared by now and isn't printed.
    if (!shell || console.response.value_or("").empty()) return;
    shell->Print(console.success ? framework::Priority::Info : framework::Priority::Error, *console.response);
}

}  // namespace game
