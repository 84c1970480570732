#pragma once

#include "client/home/HomeMessages.h"

namespace game::model {
class Guilds;
}

namespace client {

/// Says what the guild master has pinned, for as long as it is pinned.
class GuildMasterMessage final : public engine::Component, public framework::Listens<game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<GuildMasterMessage>& d);

    void OnEvent(const game::model::Guilds&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();

    engine::Ref<HomeMessages> _homeMessage;
};

}  // namespace client
