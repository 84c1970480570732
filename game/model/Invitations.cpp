/*
 * Binds guild invitations and applications to the server's keys and picks out those that the
 * player still has to answer. In both lists `GetOpen` leaves out the entries whose ids are in
 * `answered`, without changing the list. An invitation's `_isAuto` follows its own path: it keeps
 * its first value across updates until `Clear` lets the next successful update replace it.
 */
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
    table.Add("is_auto", &GuildInvitation::_isAuto).KeepFirstValue();
}

void GuildInvitation::Clear() {
    PlainNode::Clear();
    _isAuto = 0;
    _isCleared = true;
}

bool GuildInvitation::UpdateInternal(const Bridge& other, bool keepDeleted) {
    if (!PlainNode::UpdateInternal(other, keepDeleted)) return false;
    // Copied by hand, because the binding keeps the first value and would leave the 0 from
    // `Clear`. If the base update returns false, the flag stays set for a later one.
    if (std::exchange(_isCleared, false)) _isAuto = static_cast<const GuildInvitation&>(other)._isAuto;
    return true;
}

std::vector<std::shared_ptr<GuildInvitation>> GuildInvitationList::GetOpen() const {
    // A copy, so that erasing doesn't shorten the list itself.
    auto open = Value();
    std::erase_if(open, [this](const auto& invitation) { return answered.contains(invitation->id); });
    return open;
}

void GuildInvitationList::Remove(std::int64_t id) {
    RemoveIf([id](const auto& invitation) { return invitation->id == id; });
}

void GuildApplication::Describe(framework::NodeTable& table) {
    table.AddClientSide(&GuildApplication::id);
    table.Add("p", &GuildApplication::playerId);
    table.Add("g", &GuildApplication::guildId);
    table.Add("ts", &GuildApplication::timestamp);
}

std::vector<std::shared_ptr<GuildApplication>> GuildApplicationList::GetOpen() const {
    std::vector<std::shared_ptr<GuildApplication>> open;
    for (const auto& [id, application] : Value())
        if (!answered.contains(id)) open.push_back(application);
    return open;
}

}  // namespace game::model
