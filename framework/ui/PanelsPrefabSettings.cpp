/*
 * Logs the duplicate panel error, which is dropped silently while the services aren't initialized.
 */
#include "framework/ui/PanelsPrefabSettings.h"

#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

void ReportDuplicatedPanel(const std::string& resourcePath) {
    if (Services::Initialized()) Services::Log()->Error("duplicated panel type: " + resourcePath);
}

}  // namespace framework
