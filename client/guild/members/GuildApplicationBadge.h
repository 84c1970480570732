#pragma once

#include "client/core/Badge.h"
#include "engine/canvas/Label.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/Player.h"

namespace client {

/// Shows the guild's leaders the number of new applications, and how many there are in total.
class GuildApplicationBadge final
    : public Badge<game::model::Player, game::model::Guilds, game::model::GuildApplicationList,
                   game::model::GuildApplicationSeenEventData> {
public:
    static void Describe(engine::Descriptor<GuildApplicationBadge>& d);

private:
    bool IsShown() const override;

    // Optional: a badge may show only some of these.
    engine::Ref<engine::Label> _counter;
    engine::Ref<framework::MultiSwitch> _switchAll;
    engine::Ref<engine::Label> _counterAll;
};

}  // namespace client
