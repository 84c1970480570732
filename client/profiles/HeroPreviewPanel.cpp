/*
 * Shows a player's profile and offers to invite that player to the guild. Setup requests the
 * profile and calls Refresh without waiting, so loaded data appears first, and later events call
 * Refresh again. Refresh leaves the invite button alone: Setup decides its state, InviteToGuild
 * withdraws it, and OnInvited may bring it back. The callbacks carry the id they were started
 * with, because the panel may show another player when the answer comes.
 */
#include "client/profiles/HeroPreviewPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroLooks.h"
#include "client/notices/ErrorNotifier.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/GuildMembers.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::Root;

void HeroPreviewPanel::Describe(engine::Descriptor<HeroPreviewPanel>& d) {
    using Panel = HeroPreviewPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_avatar, &Panel::_userName, &Panel::_guildName, &Panel::_message,
                     &Panel::_messageSwitch, &Panel::_guildBanner, &Panel::_heroRenderer,
                     &Panel::_inviteButton>();
    d.Methods<&Panel::OpenHistory, &Panel::InviteToGuild>();
}

void HeroPreviewPanel::OpenHistory() {
    PanelsManager::Show(PanelType::HeroHistory, HeroHistoryPanelConfig{_heroId});
}

void HeroPreviewPanel::InviteToGuild() {
    auto* const game = GameServices::Gameplay();
    if (!game || !CanInvitePlayerToGuild()) return;
    // Withdrawn before the answer arrives, so that a second tap doesn't send the same invitation
    // again.
    _inviteButton->SetState(0);
    const auto finish = [this, heroId = _heroId](bool success) { OnInvited(heroId, success); };
    game->guildActions.InviteToGuild(_heroId, game->Await(framework::Bind(this, finish)));
}

void HeroPreviewPanel::RequestRefreshedData() {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto finish = [this, heroId = _heroId](bool success) { OnProfile(heroId, success); };
    game->playerActions.GetPlayerProfile(_heroId, framework::Bind(this, finish));
}

void HeroPreviewPanel::OnEvent(const game::model::PlayersInfo&) {
    // The update may contain a level that is too low for the guild. Only hide the button here: showing it
    // again could offer an invitation that has already been sent.
    if (!CanInvitePlayerToGuild()) _inviteButton->SetState(0);
    Refresh();
}

void HeroPreviewPanel::Setup(const HeroPreviewPanelConfig& config) {
    _heroId = config.heroId;
    // For the player's own id, the panel relies on the data that is already loaded.
    if (_heroId != MyId()) RequestRefreshedData();
    _inviteButton->SetState(CanInvitePlayerToGuild());
    Refresh();
}

void HeroPreviewPanel::Refresh() {
    const Person person = FindPerson(_heroId);
    _avatar->Setup(_heroId, {.level = true, .countryFlag = true});
    _userName->SetText(person.name);
    _guildBanner->Setup(person.guildId);
    _guildName->SetText(GuildNameOf(person.guildId));
    _message->SetText(person.message);
    _messageSwitch->SetState(!person.message.empty());
    ShowHero();
}

void HeroPreviewPanel::OnProfile(std::int64_t heroId, bool success) {
    // A late failure must not close the panel if it now shows another player or is no longer
    // active. A known name is enough to keep it open with the loaded data.
    if (!success && heroId == _heroId && Owner().IsActive() && FindPerson(heroId).name.empty()) Close();
}

void HeroPreviewPanel::ShowHero() {
    auto* const looks = GameServices::GetService<HeroLooks>();
    // Without the service, the renderer keeps what it showed before.
    if (!looks) return;
    _heroRenderer->Setup(looks->GetSkin(_heroId),
                         looks->GetMount(_heroId, GameServices::GetCurrentTimestamp()), _heroId);
}

// Refuses only for a reason found in the loaded data. Whatever isn't known yet counts in favour of
// the invitation.
bool HeroPreviewPanel::CanInvitePlayerToGuild() const {
    const Player* const me = GameServices::Data(&Root::player);
    if (_heroId <= 0 || !me || _heroId == ValueOf(me->id)) return false;
    // An absent guild id is unknown and passes, while a known id of 0 or less means that there is
    // no guild to invite to.
    if (me->guildId && me->guildId->Value() <= 0) return false;
    const auto guild = FindGuild(ValueOf(me->guildId));
    if (!guild) return true;
    const std::int32_t level = FindPerson(_heroId).level;
    // A level of 0 counts as unknown. If the guild requires level 10, level 9 is refused, while 0
    // and 10 pass.
    if (level > 0 && level < ValueOf(guild->reqLevel)) return false;
    return !guild->members || !guild->members->GetMember(_heroId);
}

// A text in the invitation status takes precedence over the success flag. It is cleared once
// shown, or the next answer would show it again. Only a failure without a text brings the button
// back, and only if the panel still shows the same player.
void HeroPreviewPanel::OnInvited(std::int64_t heroId, bool success) {
    auto* const status = GameServices::Writable(&Root::guildInvitationStatus);
    const std::string problem = status ? status->Value().value_or("") : "";
    if (!problem.empty()) {
        ErrorNotifier::ShowAlertTranslated(problem);
        status->Clear();
    } else if (success) {
        ErrorNotifier::ShowAlert("I_GUILD_INVITE_SENT");
    } else if (heroId == _heroId) {
        _inviteButton->SetState(1);
    }
}

}  // namespace client
