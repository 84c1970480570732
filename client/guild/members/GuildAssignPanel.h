#pragma once

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"

namespace client {

/// For players who have to find a guild: it leads on to the search.
class GuildAssignPanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<GuildAssignPanel>& d) { d.Base<GamePanel>(); }

    PanelType Type() const override { return PanelType::GuildAssign; }

    void ShowGuildSearch() { PanelsManager::Show(PanelType::GuildSearch, GuildSearchPanelConfig()); }

private:
    void OnEnable() override { ShowGuildSearch(); }
};

}  // namespace client
