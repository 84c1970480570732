/*
 * Looks up a guild's name in the loaded game data. Missing guild data, an unknown id and a guild
 * without a name all give an empty string.
 */
#include "client/battle/preview/GuildNames.h"

#include "client/core/GameServices.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

std::string GuildNameOf(std::int64_t guildId) {
    const auto* const guilds = GameServices::Data(&game::model::Root::guilds);
    const auto guild = guilds ? guilds->GetGuild(guildId) : nullptr;
    return guild ? ValueOf(guild->name).value_or("") : "";
}

}  // namespace client
