#include "client/season/rewards/SeasonRewardsRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterSeasonRewards(engine::TypeRegistry&) {}

}  // namespace client
