#pragma once

#include "client/core/Refreshed.h"
#include "client/home/HomeMessages.h"
#include "game/model/BattleLog.h"
#include "game/model/Guilds.h"

namespace client {

/// Shows the message that the guild master has pinned, unless another message is more urgent. Waits until the
/// battles have loaded, because a battle may have a more urgent message.
class GuildMasterMessage final : public Refreshed<game::model::Guilds, game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<GuildMasterMessage>& d);

    void Refresh() override;

private:
    engine::Ref<HomeMessages> _homeMessage;
};

}  // namespace client
