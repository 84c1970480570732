#pragma once

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"

namespace client {

/// For players who have to find a guild. Opens the guild search as soon as it is shown. Nothing in the game
/// opens this panel.
class GuildAssignPanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<GuildAssignPanel>& d) { d.Base<GamePanel>(); }

    PanelType Type() const override { return PanelType::GuildAssign; }

    void ShowGuildSearch() { PanelsManager::Show(PanelType::GuildSearch, GuildSearchPanelConfig()); }

private:
    void OnEnable() override { ShowGuildSearch(); }
};

}  // namespace client
