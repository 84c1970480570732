/*
 * Fills a row with one application and sends the leader's answer to the server. `Setup` keeps only
 * the application's id, and `Answer` needs nothing else.
 */
#include "client/guild/members/GuildApplicationSlot.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "engine/canvas/Button.h"
#include "framework/ui/CloseGap.h"
#include "game/actions/Gameplay.h"
#include "game/model/Invitations.h"

namespace client {

void GuildApplicationSlot::Describe(engine::Descriptor<GuildApplicationSlot>& d) {
    d.RequiredFields<&GuildApplicationSlot::_avatar, &GuildApplicationSlot::_time,
                     &GuildApplicationSlot::_name>();
    d.Methods<&GuildApplicationSlot::Accept, &GuildApplicationSlot::Reject>();
}

void GuildApplicationSlot::Setup(const game::model::GuildApplication& application) {
    _applicationId = application.id;
    engine::Button::SetDecision(Owner(), {_applicationId});
    const std::int64_t applicant = ValueOf(application.playerId);
    _name->SetText(FindPerson(applicant).name);
    _avatar->Setup(applicant, {});
    _time->Setup(ValueOf(application.timestamp));
}

// Does nothing before `Setup` has stored a positive id, or while there is no gameplay service.
// Otherwise the row disappears as soon as the request is made: no callback is passed, so hiding it
// doesn't depend on the outcome.
void GuildApplicationSlot::Answer(bool isWelcome) {
    auto* const game = GameServices::Gameplay();
    if (_applicationId <= 0 || !game) return;
    if (isWelcome)
        game->guildActions.ConfirmGuildApplication(_applicationId);
    else
        game->guildActions.RejectGuildApplication(_applicationId);
    framework::CloseGap(Owner());
    Owner().SetActive(false);
}

}  // namespace client
