#pragma once

#include "client/core/Refreshed.h"
#include "client/home/HomeMessages.h"
#include "game/model/BattleLog.h"
#include "game/model/Guilds.h"

namespace client {

/// Says what the guild master has pinned, for as long as it is pinned. A battle may have more urgent news, so
/// it waits until the battles are told.
class GuildMasterMessage final : public Refreshed<game::model::Guilds, game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<GuildMasterMessage>& d);

    void Refresh() override;

private:
    engine::Ref<HomeMessages> _homeMessage;
};

}  // namespace client
