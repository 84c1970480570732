#pragma once

#include "client/home/HomeMessages.h"

namespace game::model {
class BattleLog;
class Guilds;
}  // namespace game::model

namespace client {

/// Says what the guild master has pinned, for as long as it is pinned. A battle may have more urgent news, so
/// it waits until the battles are told.
class GuildMasterMessage final : public engine::Component,
                                 public framework::Listens<game::model::Guilds, game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<GuildMasterMessage>& d);

    void OnEvent(const game::model::Guilds&) override { Refresh(); }
    void OnEvent(const game::model::BattleLog&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();

    engine::Ref<HomeMessages> _homeMessage;
};

}  // namespace client
