#pragma once

#include "client/core/Badge.h"
#include "engine/canvas/Label.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/Player.h"

namespace client {

/// Tells those who lead the guild how many want to join it: those who have come since the last look, and all.
class GuildApplicationBadge final
    : public Badge<game::model::Player, game::model::Guilds, game::model::GuildApplicationList,
                   game::model::GuildApplicationSeenEventData> {
public:
    static void Describe(engine::Descriptor<GuildApplicationBadge>& d);

private:
    bool IsShown() const override;

    // Each badge tells what it has room for.
    engine::Ref<engine::Label> _counter;
    engine::Ref<framework::MultiSwitch> _switchAll;
    engine::Ref<engine::Label> _counterAll;
};

}  // namespace client
