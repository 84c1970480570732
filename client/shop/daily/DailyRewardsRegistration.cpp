/*
 * Registers the daily rewards' display, panel and opener with the engine's type registry.
 */
#include "client/core/Registration.h"

#include "client/shop/daily/DailyRewardsPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterDailyRewards(engine::TypeRegistry& types) {
    types.Add<DailyRewardDisplay, DailyRewardsPanel, DailyRewardsOpener>();
}

}  // namespace client
