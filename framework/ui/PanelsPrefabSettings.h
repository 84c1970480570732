#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/data/Descriptor.h"
#include "framework/core/StringExtensions.h"

namespace framework {

/// Logs an error for a panel type that is listed twice.
void ReportDuplicatedPanel(const std::string& resourcePath);

/// The template of each panel type. Types that aren't listed use the template in the panels' folder that is
/// named after them: `guild_search` for `GuildSearch`.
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
        d.Field("_folder", &PanelsPrefabSettings::_folder);
        d.Field("_resources", &PanelsPrefabSettings::_resources);
    }

    /// Empty if the type isn't listed and there is no folder.
    std::string GetPanelAssetPath(TPanelType type) const {
        const auto found = std::ranges::find(_resources, type, &PanelData::panelType);
        if (found != _resources.end()) return found->resourcePath;
        return _folder.empty() ? "" : _folder + "/" + StringExtensions::ToUnderscore(engine::EnumName(type));
    }

    /// Reports types that are listed twice. The first entry is used.
    void Validate() const {
        for (auto entry = _resources.begin(); entry != _resources.end(); ++entry)
            if (std::ranges::find(_resources.begin(), entry, entry->panelType, &PanelData::panelType) !=
                entry)
                ReportDuplicatedPanel(entry->resourcePath);
    }

private:
    std::string _folder;
    std::vector<PanelData> _resources;
};

}  // namespace framework
