#include "client/core/GuildLookup.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

std::shared_ptr<game::model::Guild> FindGuild(std::int64_t id) {
    const auto* const guilds = GameServices::Data(&game::model::Root::guilds);
    return guilds ? guilds->GetGuild(id) : nullptr;
}

std::shared_ptr<game::model::GuildMember> FindMyGuildMaster() {
    const auto guild = FindGuild(MyGuildId());
    return guild && guild->members ? guild->members->GetGuildMaster() : nullptr;
}

std::string GuildNameOf(std::int64_t id) {
    return NameOf(FindGuild(id).get());
}

std::string NameOf(const game::model::Guild* guild) {
    return guild ? ValueOf(guild->name).value_or("") : "";
}

}  // namespace client
