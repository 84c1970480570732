#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"
#include "game/model/Invitations.h"

namespace client {

/// Marks a button that leads to the guilds, as long as there is an invitation that the player hasn't seen.
class GuildInvitationBadge final
    : public Badge<game::model::NewGuildInvitation, game::model::GuildInvitationList,
                   game::model::GuildInvitationsSeenEventData> {
public:
    static void Describe(engine::Descriptor<GuildInvitationBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
