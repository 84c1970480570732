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
/// Of the player's own guild; null when there is none.
std::shared_ptr<game::model::GuildMember> FindMyGuildMaster();
/// Empty for a guild that isn't known, as the next one.
std::string GuildNameOf(std::int64_t id);
std::string NameOf(const game::model::Guild* guild);

}  // namespace client
