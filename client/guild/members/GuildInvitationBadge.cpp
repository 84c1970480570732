/*
 * Decides whether the player has an unseen invitation, first from the newest one and then from the
 * whole list.
 */
#include "client/guild/members/GuildInvitationBadge.h"

#include "client/core/GameServices.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Root.h"

namespace client {

bool GuildInvitationBadge::IsShown() const {
    const auto* const latest = GameServices::Data(&game::model::Root::newGuildInvitation);
    // An id of 0 means that there is no newest invitation. If it has been seen, the list below
    // still decides.
    if (latest && latest->id != 0 && !latest->seen) return true;
    const auto* const list = GameServices::Data(&game::model::Root::guildInvitationList);
    const auto* const localData = GameServices::LocalData();
    const auto seen = localData ? localData->seenGuildInvitation.Get() : std::vector<std::int64_t>();
    return list && std::ranges::any_of(list->Value(), [&seen](const auto& invitation) {
               return std::ranges::find(seen, invitation->id) == seen.end();
           });
}

}  // namespace client
