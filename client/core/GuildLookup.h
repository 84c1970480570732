#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace game::model {
class Guild;
}

namespace client {

/// Null for a guild that isn't known.
std::shared_ptr<game::model::Guild> FindGuild(std::int64_t id);
/// Empty for a guild that isn't known, as the next one.
std::string GuildNameOf(std::int64_t id);
std::string NameOf(const game::model::Guild* guild);

}  // namespace client
