#include "client/guild/GuildRegistration.h"

#include "client/guild/BannerLookSettings.h"
#include "client/guild/GuildRankingPositionChangedPanel.h"
#include "client/guild/SwitchToMyGuildPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterGuild(engine::TypeRegistry& types) {
    types.Add<SwitchToMyGuildPanel, GuildRankingPositionChangedPanel, GuildRankingPositionSlot>();
    types.AddAssets<GuildBannerLookSettings, DrovikBannerLookSettings>();
}

}  // namespace client
