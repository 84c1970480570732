/*
 * Registers the component types of the guild members' screens with the type registry in a single
 * call.
 */
#include "client/core/Registration.h"

#include "client/guild/members/GuildApplicationBadge.h"
#include "client/guild/members/GuildApplicationSlot.h"
#include "client/guild/members/GuildApplicationsPanel.h"
#include "client/guild/members/GuildAssignPanel.h"
#include "client/guild/members/GuildHistoryHero.h"
#include "client/guild/members/GuildInvitationBadge.h"
#include "client/guild/members/GuildMasterTips.h"
#include "client/guild/members/GuildPanel.h"
#include "client/guild/members/GuildPreviewPanel.h"
#include "client/guild/members/GuildTrophy.h"
#include "client/guild/members/OwnGuildOnline.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterGuildMembers(engine::TypeRegistry& types) {
    // A new component needs an entry here as well as its header. `GuildPage` has none, because it
    // serves as the base that `GuildPanel` and `GuildPreviewPanel` name in their own `Describe`.
    // `GuildMemberSlot` and `GuildAchivements` are included through `GuildPage.h`.
    types.Add<GuildAchivements, GuildApplicationBadge, GuildApplicationSlot, GuildApplicationsPanel,
              GuildAssignPanel, GuildHistoryHero, GuildInvitationBadge, GuildMasterChatTips,
              GuildMasterPinMessageTips, GuildMasterTips, GuildMemberSlot, GuildPanel, GuildPreviewPanel,
              GuildTrophy, OwnGuildOnline>();
}

}  // namespace client
