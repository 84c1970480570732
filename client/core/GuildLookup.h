#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace game::model {
class Guild;
class GuildMember;
}  // namespace game::model

namespace client {

/// Null for an unknown guild.
std::shared_ptr<game::model::Guild> FindGuild(std::int64_t id);
/// The player's guild while a message from its master is pinned, otherwise null.
std::shared_ptr<game::model::Guild> FindMyGuildWithPin();
/// The master of the player's guild, or of the training camp during the first tutorial. Null if the player
/// has no guild or its members aren't known.
std::shared_ptr<game::model::GuildMember> FindMyGuildMaster();
bool AmIGuildMaster();
bool AmIDeputy();
/// Both return an empty string for an unknown guild.
std::string GuildNameOf(std::int64_t id);
std::string NameOf(const game::model::Guild* guild);

/// Requests a guild without delaying the requests that the player is waiting for. `isNeeded` is called when
/// the request is about to be sent, and can prevent it.
void RequestGuildInBackground(std::int64_t id, std::function<bool()> isNeeded);

}  // namespace client
