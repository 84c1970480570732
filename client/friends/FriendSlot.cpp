#include "client/friends/FriendSlot.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "framework/ui/TimeFormatter.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

void FriendSlot::Describe(engine::Descriptor<FriendSlot>& d) {
    using Slot = FriendSlot;
    d.RequiredFields<&Slot::_userAvatar, &Slot::_heroAvatar, &Slot::_guildBanner, &Slot::_name,
                     &Slot::_time>();
}

void FriendSlot::Setup(std::int64_t playerId) {
    _playerId = playerId;
    UpdatePlayerInfo();
    UpdateTime();
    AskForProfile();
}

void FriendSlot::UpdateTime() {
    auto* const runner = GameServices::CoroutineRunner();
    if (runner) runner->Stop(_timeRefresh);
    if (_timestamp <= 0) return;
    const auto next =
        framework::TimeFormatter::NextTimeTillNow(_timestamp, GameServices::GetCurrentTimestamp());
    if (runner && next)
        _timeRefresh = runner->ScheduleWithTimestamp(framework::Bind<&FriendSlot::UpdateTime>(this), *next,
                                                     GameServices::GetCurrentTimestamp);
    _time->Setup(_timestamp);
}

void FriendSlot::OnEvent(const game::model::PlayersInfo&) {
    const bool wasKnown = _timestamp != 0;
    UpdatePlayerInfo();
    if (!wasKnown) UpdateTime();
}

void FriendSlot::OnEnable() {
    Listen(this);
    UpdateTime();
    AskForProfile();
}

void FriendSlot::OnDisable() {
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_timeRefresh);
    StopListening(this);
}

void FriendSlot::AskForProfile() {
    const auto isNeeded = [this, id = _playerId] {
        return IsActiveAndEnabled() && id == _playerId && _timestamp == 0;
    };
    WishForProfile(_playerId, framework::Bind(this, isNeeded));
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
