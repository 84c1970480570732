#include "game/model/Invitations.h"

#include <utility>

namespace game::model {

void GuildInvitationSender::Describe(framework::NodeTable& table) {
    table.Add("id", &GuildInvitationSender::id);
}

void GuildInvitationInfo::Describe(framework::NodeTable& table) {
    table.Add("id", &GuildInvitationInfo::id);
}

void GuildInvitation::Describe(framework::NodeTable& table) {
    table.Add("invitation_id", &GuildInvitation::id);
    table.Add("from_user", &GuildInvitation::sender);
    table.Add("to_guild", &GuildInvitation::guild);
    table.Add("is_auto", &GuildInvitation::_isAuto).FirstArrival();
}

void GuildInvitation::Clear() {
    PlainNode::Clear();
    _isAuto = 0;
    _isCleared = true;
}

bool GuildInvitation::UpdateInternal(const Bridge& other, bool keepDeleted) {
    if (!PlainNode::UpdateInternal(other, keepDeleted)) return false;
    if (std::exchange(_isCleared, false)) _isAuto = static_cast<const GuildInvitation&>(other)._isAuto;
    return true;
}

void GuildApplication::Describe(framework::NodeTable& table) {
    table.AddClientSide(&GuildApplication::id);
    table.Add("p", &GuildApplication::playerId);
    table.Add("g", &GuildApplication::guildId);
    table.Add("ts", &GuildApplication::timestamp);
}

}  // namespace game::model
