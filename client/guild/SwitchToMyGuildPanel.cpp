#include "client/guild/SwitchToMyGuildPanel.h"

#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void SwitchToMyGuildPanel::Describe(engine::Descriptor<SwitchToMyGuildPanel>& d) {
    d.Methods<&SwitchToMyGuildPanel::SwitchPanel>();
}

void SwitchToMyGuildPanel::SwitchPanel() {
    PanelsManager::Show(PanelType::Guild, GuildPanelConfig{GameServices::Data(
                                              &game::model::Root::player, &game::model::Player::guildId)});
}

}  // namespace client
