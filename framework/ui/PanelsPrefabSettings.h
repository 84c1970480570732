#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/data/Descriptor.h"
#include "framework/core/StringExtensions.h"

namespace framework {

/// Reports a type that is listed twice.
void ReportDuplicatedPanel(const std::string& resourcePath);

/// Which template each type of panel is made from. Where the list has no entry, it is the one in the panels'
/// folder that is named after the type: `guild_search` for `GuildSearch`.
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

    /// Empty when there is neither an entry nor a folder.
    std::string GetPanelAssetPath(TPanelType type) const {
        const auto found = std::ranges::find(_resources, type, &PanelData::panelType);
        if (found != _resources.end()) return found->resourcePath;
        return _folder.empty() ? "" : _folder + "/" + StringExtensions::ToUnderscore(engine::EnumName(type));
    }

    /// Reports types that are listed twice; the first entry counts.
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
