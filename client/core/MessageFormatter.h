#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace client {

/// Turns what players have written into text with tags, for rich labels. Whatever they wrote shows as
/// written.
namespace MessageFormatter {

/// Highlights mentions such as "@Wren" of the guild's members and makes web addresses links.
std::string FormatMessage(std::string_view message, std::int64_t guildId);

/// Whether a member of the guild has exactly this name.
bool IsGuildPlayer(std::string_view name, std::int64_t guildId);

}  // namespace MessageFormatter
}  // namespace client
