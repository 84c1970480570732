/*
 * Adds the guild panels, rows and other components to the engine's type registry in a single call;
 * GuildRankingPositionSlot has no include here, because its header comes in through that of the
 * panel that uses it.
 */
#include "client/core/Registration.h"

#include "client/guild/ChooseGuildPanelV2.h"
#include "client/guild/DrovikRanking.h"
#include "client/guild/GuildInviteSlot.h"
#include "client/guild/GuildJoinPanel.h"
#include "client/guild/GuildKickedPanel.h"
#include "client/guild/GuildRankingPositionChangedPanel.h"
#include "client/guild/SwitchToMyGuildPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterGuild(engine::TypeRegistry& types) {
    types.Add<DrovikRanking, ChooseGuildPanelV2, GuildInviteSlot, GuildJoinPanel, GuildKickedPanel,
              GuildRankingPositionChangedPanel, GuildRankingPositionSlot, GuildSearchPanel, GuildSlot,
              SwitchToMyGuildPanel>();
}

}  // namespace client
