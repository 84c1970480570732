#pragma once

#include "client/core/Refreshed.h"
#include "client/home/HomeMessages.h"

namespace game::model {
class BattleLog;
class Guilds;
}  // namespace game::model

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
