/*
 * Opens the guild search panel with guild creation allowed, its bottom part shown and tap-to-close
 * enabled.
 */
#include "client/home/BottomMenu.h"

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"

namespace client {

void BottomMenu::SearchGuilds() {
    PanelsManager::Show(
        PanelType::GuildSearch,
        GuildSearchPanelConfig{.canCreateGuild = true, .showBottom = true, .tapToClose = true});
}

}  // namespace client
