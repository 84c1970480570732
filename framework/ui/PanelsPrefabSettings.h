#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/data/Descriptor.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

/// Which template each type of panel is made from.
template <class TPanelType>
class PanelsPrefabSettings {
public:
    struct PanelData {
        static void Describe(engine::Descriptor<PanelData>& d) {
            d.Field("resourcePath", &PanelData::resourcePath).Required();
            d.Field("panelType", &PanelData::panelType);
        }

        std::string resourcePath;
        TPanelType panelType{};
    };

    static void Describe(engine::Descriptor<PanelsPrefabSettings>& d) {
        d.Field("_resources", &PanelsPrefabSettings::_resources);
    }

    /// Empty when there is none.
    std::string GetPanelAssetPath(TPanelType type) const {
        const auto found = std::ranges::find(_resources, type, &PanelData::panelType);
        return found == _resources.end() ? std::string() : found->resourcePath;
    }

    /// Reports types that are listed twice; the first entry counts.
    void Validate() const {
        if (!Services::Initialized()) return;
        for (auto entry = _resources.begin(); entry != _resources.end(); ++entry)
            if (std::ranges::find(_resources.begin(), entry, entry->panelType, &PanelData::panelType) !=
                entry)
                Services::Log()->Error("duplicated panel type: " + entry->resourcePath);
    }

private:
    std::vector<PanelData> _resources;
};

}  // namespace framework
