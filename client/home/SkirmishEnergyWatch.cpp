#include "client/home/SkirmishEnergyWatch.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/model/Root.h"

namespace client {
namespace {

/// Whether the player has no energy left to claim. False until the server has sent this.
bool IsClaimed() {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    return player && player->energySkirmishCanBeClaimed && ValueOf(player->energySkirmishCanBeClaimed) <= 0;
}

}  // namespace

void SkirmishEnergyWatch::Refresh() {
    StopRoutine(_start);
    const GuildBattle battle = IsClaimed() ? GuildBattle() : GuildBattle::Find();
    Show(battle.IsOn() ? battle : GuildBattle());
    if (battle && !battle.IsOn())
        _start = GameServices::CallAt(battle.Rules().GetStartTimestamp(),
                                      framework::Bind<&SkirmishEnergyWatch::Refresh>(this));
}

void SkirmishEnergyWatch::OnDisable() {
    Refreshed::OnDisable();
    StopRoutine(_start);
}

}  // namespace client
