#include "client/guild/members/OwnGuildOnline.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/OnlineMarkers.h"
#include "engine/canvas/Label.h"
#include "framework/core/CallAfter.h"

namespace client {

void OwnGuildOnline::Refresh() {
    const auto guild = FindGuild(MyGuildId());
    _onlineLabel->Owner().Get<engine::Label>()->SetEnabled(guild && guild->members);
    auto* const markers = GameServices::GetService<OnlineMarkers>();
    _onlineLabel->SetText(markers ? markers->GuildOnlineCounter(MyGuildId()) : 0);
}

void OwnGuildOnline::OnEnable() {
    Refreshed::OnEnable();
    // Refresh every second: members still count as online for a while after they were last seen, and no event
    // is raised when that time ends.
    StartRoutine(framework::CallAfterEach(engine::Seconds(1), [this] { Refresh(); }));
}

}  // namespace client
