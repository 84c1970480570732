/*
 * Switches the badge on for a battle, except during any tutorial.
 */
#include "client/home/HomeBadge.h"

#include "client/core/GameServices.h"

namespace client {

void HomeBadge::Show(const GuildBattle& battle) {
    _switch->SetState(battle && !GameServices::IsAnyTutorialActive());
}

}  // namespace client
