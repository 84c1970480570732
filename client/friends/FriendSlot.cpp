#include "client/friends/FriendSlot.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "framework/ui/TimeFormatter.h"
#include "game/actions/Gameplay.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using framework::TimeFormatter::SECONDS_PER_DAY;
using framework::TimeFormatter::SECONDS_PER_MINUTE;

void FriendSlot::Describe(engine::Descriptor<FriendSlot>& d) {
    using Slot = FriendSlot;
    d.RequiredFields<&Slot::_userAvatar, &Slot::_heroAvatar, &Slot::_guildBanner, &Slot::_name,
                     &Slot::_time>();
}

void FriendSlot::Setup(std::int64_t playerId) {
    _playerId = playerId;
    UpdatePlayerInfo();
    UpdateTime();
    auto* const game = GameServices::Gameplay();
    if (_timestamp == 0 && game) game->playerActions.GetPlayerProfile(playerId, {});
}

void FriendSlot::UpdateTime() {
    auto* const runner = GameServices::CoroutineRunner();
    if (runner) runner->Stop(_timeRefresh);
    if (_timestamp <= 0) return;
    const std::int64_t elapsed = GameServices::GetCurrentTimestamp() - _timestamp;
    if (runner && elapsed < SECONDS_PER_DAY) {
        // "Just now" lasts a second longer than a minute.
        const std::int64_t next = elapsed <= SECONDS_PER_MINUTE
                                      ? SECONDS_PER_MINUTE + 1
                                      : SECONDS_PER_MINUTE * (elapsed / SECONDS_PER_MINUTE + 1);
        _timeRefresh = runner->ScheduleWithTimestamp(framework::Bind<&FriendSlot::UpdateTime>(this),
                                                     _timestamp + next, GameServices::GetCurrentTimestamp);
    }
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
}

void FriendSlot::OnDisable() {
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_timeRefresh);
    StopListening(this);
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
