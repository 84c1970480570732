#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace game::model {
class Guild;
class GuildMember;
}  // namespace game::model

namespace client {

/// Null for a guild that isn't known.
std::shared_ptr<game::model::Guild> FindGuild(std::int64_t id);
/// The player's own, as long as a message of its master is pinned; else null.
std::shared_ptr<game::model::Guild> FindMyGuildWithPin();
/// Of the player's own guild; null when there is none.
std::shared_ptr<game::model::GuildMember> FindMyGuildMaster();
bool AmIGuildMaster();
bool AmIDeputy();
/// Empty for a guild that isn't known, as the next one.
std::string GuildNameOf(std::int64_t id);
std::string NameOf(const game::model::Guild* guild);

}  // namespace client
