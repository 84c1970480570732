#include "framework/ui/PanelsPrefabSettings.h"

#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

void ReportDuplicatedPanel(const std::string& resourcePath) {
    if (Services::Initialized()) Services::Log()->Error("duplicated panel type: " + resourcePath);
}

std::string ToTemplateName(std::string_view panelType) {
    std::string name;
    for (const char c : panelType) {
        const bool isCapital = c >= 'A' && c <= 'Z';
        if (isCapital && !name.empty()) name += '_';
        name += isCapital ? static_cast<char>(c - 'A' + 'a') : c;
    }
    return name;
}

}  // namespace framework
