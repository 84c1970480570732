#pragma once

#include <cstdint>
#include <string>

namespace client {

/// Empty for a guild that isn't known.
std::string GuildNameOf(std::int64_t guildId);

}  // namespace client
