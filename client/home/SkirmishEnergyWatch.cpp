#include "client/home/SkirmishEnergyWatch.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/model/Root.h"

namespace client {
namespace {

bool CanBeClaimed() {
    return GameServices::Data(&game::model::Root::player, &game::model::Player::energySkirmishCanBeClaimed) >
           0;
}

}  // namespace

void SkirmishEnergyWatch::Refresh() {
    StopRoutine(_start);
    const GuildBattle battle = CanBeClaimed() ? GuildBattle::Find() : GuildBattle();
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
