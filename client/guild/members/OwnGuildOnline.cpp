#include "client/guild/members/OwnGuildOnline.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/OnlineMarkers.h"
#include "framework/core/CallAfter.h"

namespace client {

void OwnGuildOnline::Refresh() {
    auto* const markers = GameServices::GetService<OnlineMarkers>();
    _onlineLabel->SetText(markers ? markers->GuildOnlineCounter(MyGuildId()) : 0);
}

void OwnGuildOnline::OnEnable() {
    Refreshed::OnEnable();
    // Nobody says that somebody has gone.
    StartRoutine(framework::CallAfterEach(engine::Seconds(1), [this] { Refresh(); }));
}

}  // namespace client
