/*
 * Shows one guild invitation and handles the player's answer. Setup remembers the invitation's id
 * and the guild, and both buttons work from these. Accepting only opens GuildJoinPanel, which asks
 * again and sends the request, while rejecting is sent from here.
 */
#include "client/guild/GuildInviteSlot.h"

#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/guild/GuildSlot.h"
#include "engine/canvas/Button.h"
#include "framework/ui/CloseGap.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

void GuildInviteSlot::Describe(engine::Descriptor<GuildInviteSlot>& d) {
    d.RequiredFields<&GuildInviteSlot::_avatar, &GuildInviteSlot::_description, &GuildInviteSlot::_name,
                     &GuildInviteSlot::_counter, &GuildInviteSlot::_guildBanner,
                     &GuildInviteSlot::_countryFlag>();
    d.Methods<&GuildInviteSlot::Accept, &GuildInviteSlot::Reject>();
}

// Copes with a guild or sender that is missing from the model: the name becomes empty, the member
// count 0, and the avatar is hidden. This way nothing from an earlier invitation stays visible.
void GuildInviteSlot::Setup(const game::model::GuildInvitation& invitation, int maxGuildSize) {
    _invitation = invitation.id;
    engine::Button::SetDecision(Owner(), {_invitation});
    const auto* const guilds = GameServices::Data(&game::model::Root::guilds);
    // The invitation serves only for the guild's id here; the data comes from the loaded guilds.
    _guild = guilds && invitation.guild ? guilds->GetGuild(invitation.guild->id) : nullptr;
    _name->SetText(_guild ? ValueOf(_guild->name).value_or("") : "");
    _counter->SetText(_guild ? ValueOf(_guild->membersCount) : 0, maxGuildSize);
    _guildBanner->Setup(_guild ? _guild->id : 0);
    _countryFlag->Setup(_guild.get());

    const auto* const players = GameServices::Data(&game::model::Root::playersInfo);
    const auto sender = players && invitation.sender ? players->GetPlayer(invitation.sender->id) : nullptr;
    if (sender) _avatar->Setup(sender->id, {});
    _avatar->Owner().SetActive(sender != nullptr);
    // Invitations without a sender are recommendations by the server. Players' invitations look the same
    // until the sender's profile has been loaded.
    _description->Setup(sender ? "T_INVITED_BY" : "T_GUILD_RECOMMENDED", "");
    _description->SetText(sender ? sender->Name() : framework::Text());
}

void GuildInviteSlot::Accept() {
    // Without the guild's data the required level can't be checked, so accepting has to wait until
    // the slot is set up with a loaded guild.
    if (!_guild || _invitation == 0 || !GuildSlot::CheckRequiredLevel(*_guild)) return;
    // The invitation's id travels with the config, so that the join request can refer to it.
    PanelsManager::Show(PanelType::GuildJoin,
                        GuildJoinPanelConfig{.guildId = _guild->id, .invitationId = _invitation});
}

void GuildInviteSlot::Reject() {
    if (_invitation == 0) return;
    if (auto* const game = GameServices::Gameplay()) game->guildActions.RejectInvitationToGuild(_invitation);
    // The slot disappears at once, without waiting for the server's answer.
    framework::CloseGap(Owner());
    Owner().SetActive(false);
}

}  // namespace client
