#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace client {

/// Prepares players' texts for labels. They are shown as written, except for empty lines and characters that
/// override the text direction. Extremely long texts are cut.
namespace MessageFormatter {

/// For labels with rich text: highlights mentions of the guild's members, such as "@Wren", and turns
/// addresses that begin with "http://" or "https://" into links.
std::string FormatMessage(std::string_view chatMessage, std::int64_t guildId);

/// Replaces line breaks with spaces.
std::string FormatName(std::string_view name);

/// Whether a member of the guild has exactly this name.
bool IsGuildPlayer(std::string_view name, std::int64_t guildId);

}  // namespace MessageFormatter
}  // namespace client
