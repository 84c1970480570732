/*
 * Adds the home screen's component types to the engine's type registry, in one group for the
 * messages and one for the rest.
 */
#include "client/core/Registration.h"

#include "client/home/BattleRewardSlot.h"
#include "client/home/BattleSlot.h"
#include "client/home/BossEventSlot.h"
#include "client/home/BottomMenu.h"
#include "client/home/GuildMasterMessage.h"
#include "client/home/HomeBadge.h"
#include "client/home/HomeFighters.h"
#include "client/home/MainPanel.h"
#include "client/home/OpenLine.h"
#include "client/home/SkirmishEnergyMessage.h"
#include "client/home/WelcomeInGuildMessage.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHome(engine::TypeRegistry& types) {
    types.Add<GuildMasterMessage, HomeMessage, HomeMessages, SkirmishEnergyMessage, WelcomeInGuildMessage>();
    // `MainPanel` builds its lists from the slot types in this group, such as `BattleSlot`.
    types.Add<BottomMenu, HomeBadge, HomeFighters, BattleRewardSlot, BattleSlot, BossEventSlot, MainPanel,
              OpenLine>();
}

}  // namespace client
