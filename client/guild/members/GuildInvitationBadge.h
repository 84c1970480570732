#pragma once

#include "client/core/Badge.h"
#include "game/model/Events.h"
#include "game/model/Invitations.h"

namespace client {

/// Marks the way to the guilds while one has invited the player since the last look.
class GuildInvitationBadge final
    : public Badge<game::model::NewGuildInvitation, game::model::GuildInvitationList,
                   game::model::GuildInvitationsSeenEventData> {
public:
    static void Describe(engine::Descriptor<GuildInvitationBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
