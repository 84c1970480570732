/*
 * Passes a text to the system's share function, or logs a warning and stops if the title or the
 * message is empty.
 */
#include "framework/ui/SharingUtils.h"

#include "engine/core/Engine.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"
#include "platform/system/ISystem.h"

namespace framework {

void SharingUtils::Share(const std::string& title, const std::string& message) {
    if (title.empty() || message.empty()) {
        if (Logger* const log = Services::Log()) log->Warning("trying to share empty title or message");
        return;
    }
    // If no system service is found, nothing is shared and nothing is logged.
    if (auto* const system = engine::Engine::Current().Find<platform::ISystem>())
        system->ShareText(title, message);
}

}  // namespace framework
