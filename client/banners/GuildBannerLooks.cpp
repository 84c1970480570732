/*
 * Turns the guilds in the state tree into looks and remembers one key for each guild, so that an
 * update reports a guild only if its key differs from the remembered one. The lookup and the
 * update write to the same map, so a look that the lookup has already returned isn't reported
 * again.
 */
#include "client/banners/GuildBannerLooks.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "framework/core/Logger.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

using game::model::GuildBannerLookExtension::GenerateKey;

PredefinedGuildBannerLook GuildBannerLooks::GetBanner(std::int64_t guildId) {
    const auto guild = FindGuild(guildId);
    framework::Logger* const log = framework::Services::Log();
    if (!guild && guildId != 0 && log)
        log->Warning("guild banner not found, missing guild data, id: " + std::to_string(guildId));
    const auto look = guild ? PredefinedGuildBannerLook(guild->banner.get()) : _missingSkin;
    _banners[guildId] = GenerateKey(&look);
    return look;
}

void GuildBannerLooks::OnEvent(const game::model::Guilds& guilds) {
    for (const auto& guild : guilds.GetAll()) {
        const PredefinedGuildBannerLook look(guild->banner.get());
        std::string key = GenerateKey(&look);
        // A guild seen for the first time starts with an empty key here, so its generated key
        // counts as a change.
        std::string& known = _banners[guild->id];
        if (known == key) continue;
        known = std::move(key);
        // The new key is stored before this call, because the callback may ask for the look again,
        // which writes to the same entry.
        if (_onBannerChanged) _onBannerChanged(guild->id);
    }
}

void GuildBannerLooks::Awake() {
    GameServices::AddService<GuildBannerLooks>(this);
    Listen(this);
}

}  // namespace client
