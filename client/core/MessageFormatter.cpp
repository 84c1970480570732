#include "client/core/MessageFormatter.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "engine/render/text/RichText.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {
namespace {

bool IsOneOf(char c, std::string_view others) {
    const auto byte = static_cast<unsigned char>(c);
    const bool isLetter = (byte | 0x20) >= 'a' && (byte | 0x20) <= 'z';
    return isLetter || (byte >= '0' && byte <= '9') || byte >= 0x80 ||
           others.find(c) != std::string_view::npos;
}

std::size_t CountWhile(std::string_view text, std::string_view others) {
    const auto end = std::ranges::find_if_not(text, [others](char c) { return IsOneOf(c, others); });
    return static_cast<std::size_t>(end - text.begin());
}

/// The length of the web address that the text begins with; 0 when there is none. A full stop behind it ends
/// the sentence.
std::size_t AddressLength(std::string_view text) {
    std::size_t start = 0;
    for (const std::string_view scheme : {"http://", "https://"})
        if (text.starts_with(scheme)) start = scheme.size();
    if (start == 0) return 0;
    std::size_t end = start + CountWhile(text.substr(start), "_-.");
    const std::size_t host = end;
    end += CountWhile(text.substr(end), "_-=&?%/");
    if (end == host)
        while (end > start && text[end - 1] == '.') --end;
    return end > start + 1 ? end : 0;
}

std::string FormatUrlLinks(std::string_view text) {
    std::string result;
    while (!text.empty()) {
        const std::size_t at = text.find("http");
        result += engine::EscapeRichText(text.substr(0, at));
        if (at == std::string_view::npos) break;
        text.remove_prefix(at);
        const std::size_t length = AddressLength(text);
        const std::string address(text.substr(0, length));
        if (length > 0)
            result += "<link=\"" + address + "\"><color=#000077><u>" + address + "</u></color></link>";
        else
            result += "http";
        text.remove_prefix(length > 0 ? length : 4);
    }
    return result;
}

}  // namespace

bool MessageFormatter::IsGuildPlayer(std::string_view name, std::int64_t guildId) {
    const auto guild = FindGuild(guildId);
    if (!guild || !guild->members) return false;
    return std::ranges::any_of(guild->members->GetMembers(),
                               [name](const auto& member) { return member->Name() == name; });
}

std::string MessageFormatter::FormatMessage(std::string_view message, std::int64_t guildId) {
    std::string result;
    std::size_t plain = 0;
    for (std::size_t at = message.find('@'); at != std::string_view::npos; at = message.find('@', at + 1)) {
        const std::string_view name = message.substr(at + 1, message.find_first_of(" @", at + 1) - at - 1);
        if (!IsGuildPlayer(name, guildId)) continue;
        result += FormatUrlLinks(message.substr(plain, at - plain));
        result += "<b><color=#03688E>@" + engine::EscapeRichText(name) + "</color></b>";
        plain = at + 1 + name.size();
    }
    return result + FormatUrlLinks(message.substr(plain));
}

}  // namespace client
