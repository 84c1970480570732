#include "client/guild/members/OwnGuildOnline.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/OnlineMarkers.h"

namespace client {

void OwnGuildOnline::Refresh() {
    auto* const markers = GameServices::GetService<OnlineMarkers>();
    _onlineLabel->SetText(markers ? markers->GuildOnlineCounter(MyGuildId()) : 0);
}

void OwnGuildOnline::OnEnable() {
    Refreshed::OnEnable();
    StartRoutine(KeepCount());
}

/// Nobody says that somebody has gone.
engine::Routine OwnGuildOnline::KeepCount() {
    while (true) {
        co_await engine::Seconds(1);
        Refresh();
    }
}

}  // namespace client
