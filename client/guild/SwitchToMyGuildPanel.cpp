/*
 * Opens the guild panel for the guild id that MyGuildId() returns at the moment of the call, so
 * the component itself stores nothing.
 */
#include "client/guild/SwitchToMyGuildPanel.h"

#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"

namespace client {

void SwitchToMyGuildPanel::Describe(engine::Descriptor<SwitchToMyGuildPanel>& d) {
    d.Methods<&SwitchToMyGuildPanel::SwitchPanel>();
}

void SwitchToMyGuildPanel::SwitchPanel() {
    PanelsManager::Show(PanelType::Guild, GuildPanelConfig{.guildId = MyGuildId()});
}

}  // namespace client
