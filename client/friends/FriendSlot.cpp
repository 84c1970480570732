/*
 * Shows one friend from the profile data at hand, and requests the profile in the background when
 * the slot gets another player or is enabled. `_timestamp` links the two: `UpdatePlayerInfo` sets
 * it, and while it is 0 the profile counts as missing.
 */
#include "client/friends/FriendSlot.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "game/model/Root.h"

namespace client {

void FriendSlot::Describe(engine::Descriptor<FriendSlot>& d) {
    using Slot = FriendSlot;
    d.RequiredFields<&Slot::_userAvatar, &Slot::_heroAvatar, &Slot::_guildBanner, &Slot::_name,
                     &Slot::_time>();
}

void FriendSlot::Setup(std::int64_t playerId) {
    // Setting the same player again only redraws the slot, without another request.
    const bool isNew = std::exchange(_playerId, playerId) != playerId;
    // Comes before the request, whose condition reads the `_timestamp` that this sets for the new
    // player.
    Refresh();
    if (isNew) RequestProfile();
}

void FriendSlot::UpdateTime() {
    if (_timestamp > 0) _time->Setup(_timestamp);
}

void FriendSlot::Refresh() {
    UpdatePlayerInfo();
    UpdateTime();
}

void FriendSlot::OnEnable() {
    Refreshed::OnEnable();
    RequestProfile();
}

void FriendSlot::RequestProfile() {
    // By the time this is asked, the slot may be hidden, show another friend or have its profile
    // already. The captured id reveals such a change.
    const auto isNeeded = [this, id = _playerId] {
        return IsActiveAndEnabled() && id == _playerId && _timestamp == 0;
    };
    RequestProfileInBackground(_playerId, framework::Bind(this, isNeeded));
}

void FriendSlot::UpdatePlayerInfo() {
    const auto* const people = GameServices::Data(&game::model::Root::playersInfo);
    const auto profile = people ? people->GetPlayer(_playerId) : nullptr;
    _name->SetText(profile ? profile->Name().value_or("") : "");
    _userAvatar->Setup(_playerId, {.level = true, .countryFlag = true});
    _heroAvatar->Setup(_playerId, "");
    _guildBanner->Setup(profile ? ValueOf(profile->guildId) : 0);
    _timestamp = profile ? profile->LastTimestamp() : 0;
}

}  // namespace client
