#include "client/guild/members/OwnGuildOnline.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/OnlineMarkers.h"
#include "framework/core/Bind.h"
#include "game/model/Guilds.h"
#include "game/model/OnlinePlayers.h"

namespace client {

void OwnGuildOnline::OnEnable() {
    Listen(this);
    Refresh();
    // Nobody says that somebody has gone.
    if (auto* const runner = GameServices::CoroutineRunner())
        _refresh = runner->Repeat(&Owner(), framework::Bind<&OwnGuildOnline::Refresh>(this), 5);
}

void OwnGuildOnline::OnDisable() {
    StopListening(this);
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_refresh);
}

void OwnGuildOnline::Refresh() {
    auto* const markers = GameServices::GetService<OnlineMarkers>();
    _label->SetText(markers ? markers->GuildOnlineCounter(MyGuildId()) : 0);
}

}  // namespace client
