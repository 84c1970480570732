/*
 * Shows the player's guild next to its opponent in the current battle and asks for confirmation.
 * Setup keeps the action from the config, and only Use runs it, so closing the panel otherwise has
 * no effect.
 */
#include "client/gifts/UseAttackPointsPanel.h"

#include <utility>

#include "client/core/BattleLookup.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "game/model/Battle.h"

namespace client {

void UseAttackPointsPanel::Describe(engine::Descriptor<UseAttackPointsPanel>& d) {
    using Panel = UseAttackPointsPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_guildBanner, &Panel::_guildBanner2, &Panel::_name, &Panel::_name2,
                     &Panel::_flag, &Panel::_flag2>();
    d.Methods<&Panel::Use>();
}

void UseAttackPointsPanel::Use() {
    // Takes the action out of the field before running it, so a second press finds nothing to run.
    // An empty action is allowed.
    if (const auto use = std::exchange(_useGiftAction, nullptr)) use();
    Close();
}

void UseAttackPointsPanel::Setup(const UseAttackPointsPanelConfig& config) {
    _useGiftAction = config.useGiftAction;
    const std::int64_t mine = MyGuildId();
    const auto battle = FindCurrentBattle(mine);
    // 0 if there is no battle at the moment.
    const std::int64_t other = battle ? battle->Actions().GetGuild2(mine, true) : 0;
    _guildBanner->Setup(mine);
    _guildBanner2->Setup(other);
    _flag->Setup(mine);
    _flag2->Setup(other);
    _name->SetText(GuildNameOf(mine));
    _name2->SetText(GuildNameOf(other));
}

}  // namespace client
