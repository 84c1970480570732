/*
 * Looks up guilds in the state tree and answers questions about the player's own guild. The
 * lookups only read what the server has already sent; `RequestGuildInBackground` is the one that
 * asks for more, through the queue of background requests.
 */
#include "client/core/GuildLookup.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

std::shared_ptr<game::model::Guild> FindGuild(std::int64_t id) {
    const auto* const guilds = GameServices::Data(&game::model::Root::guilds);
    return guilds ? guilds->GetGuild(id) : nullptr;
}

std::shared_ptr<game::model::Guild> FindMyGuildWithPin() {
    auto guild = FindGuild(MyGuildId());
    const std::int64_t end = guild ? ValueOf(guild->pinExpiredTs) : 0;
    // Without a guild or a pin, `end` is 0 and must not count as pinned, whatever the time is.
    // With an `end` of 100, the guild is returned up to and including second 100.
    return end >= 1 && end >= GameServices::GetCurrentTimestamp() ? guild : nullptr;
}

std::shared_ptr<game::model::GuildMember> FindMyGuildMaster() {
    const auto guild = FindGuild(MyGuildId());
    return guild && guild->members ? guild->members->GetGuildMaster() : nullptr;
}

bool AmIGuildMaster() {
    const auto* const data = GameServices::Data();
    return data && data->player && data->player->AmIGuildMaster(data->guilds.get());
}

bool AmIDeputy() {
    const auto* const data = GameServices::Data();
    return data && data->player && data->player->AmIDeputy(data->guilds.get());
}

std::string GuildNameOf(std::int64_t id) {
    // The temporary pointer keeps the guild alive until `NameOf` has returned its own string.
    return NameOf(FindGuild(id).get());
}

std::string NameOf(const game::model::Guild* guild) {
    return guild ? ValueOf(guild->name).value_or("") : "";
}

void RequestGuildInBackground(std::int64_t id, std::function<bool()> isNeeded) {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    game->backgroundRequests.Add([game, id, isNeeded = std::move(isNeeded)](const auto& onAnswer) {
        if (isNeeded()) game->guildActions.GetGuildInfo(id, onAnswer);
    });
}

}  // namespace client
