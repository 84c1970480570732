#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace client {

/// Prepares what players have written for labels. Whatever they wrote shows as written, but for empty lines
/// and signs that would turn letters around.
namespace MessageFormatter {

/// For rich labels: highlights mentions such as "@Wren" of the guild's members and makes web addresses links.
std::string FormatMessage(std::string_view chatMessage, std::int64_t guildId);

/// On one line.
std::string FormatName(std::string_view name);

/// Whether a member of the guild has exactly this name.
bool IsGuildPlayer(std::string_view name, std::int64_t guildId);

}  // namespace MessageFormatter
}  // namespace client
