#include "client/home/SkirmishEnergy.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/model/Battle.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

std::optional<SkirmishEnergy::BattleTime> SkirmishEnergy::FindBattleTime() {
    const auto battle = FindCurrentBattle(MyGuildId());
    if (!battle) return {};
    const BattleTime time{battle->Actions().GetStartTimestamp(), battle->Actions().GetEndTimestamp()};
    return time.start > 0 && time.end > 0 ? std::optional(time) : std::nullopt;
}

bool SkirmishEnergy::IsClaimed() {
    const auto* const player = GameServices::Data(&Root::player);
    return player && player->energySkirmishCanBeClaimed && ValueOf(player->energySkirmishCanBeClaimed) <= 0;
}

}  // namespace client
