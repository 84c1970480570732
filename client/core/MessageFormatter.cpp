#include "client/core/MessageFormatter.h"

#include <algorithm>

#include "client/core/GuildLookup.h"
#include "engine/render/text/RichText.h"
#include "framework/core/TextPattern.h"
#include "game/model/Guilds.h"

namespace client {
namespace {

/// The longest texts that are shown in full, in code points: far more than ordinary texts contain in any
/// script. These limits only keep the layout fast. The space that a text takes is limited by its label.
constexpr std::size_t LONGEST_MESSAGE = 4000;
constexpr std::size_t LONGEST_NAME = 200;

/// Joins consecutive line breaks and writes them as `lineBreak`. Removes characters that override the text
/// direction, and cuts the text after `longest` characters.
std::string Tidy(std::string_view text, std::size_t longest, char lineBreak) {
    constexpr std::string_view LINE_BREAKS[] = {"\n", "\r", "\v", "\f", "\u0085", "\u2028", "\u2029"};
    constexpr std::string_view OVERRIDES[] = {"\xE2\x80\xAD", "\xE2\x80\xAE"};
    const auto isOneOf = [](std::string_view sign, const auto& signs) {
        return std::ranges::find(signs, sign) != std::end(signs);
    };
    std::string result;
    for (std::size_t count = 0; !text.empty(); ++count) {
        if (count == longest) return result + "…";
        std::size_t length = 1;
        while (length < std::min<std::size_t>(4, text.size()) && (text[length] & 0xC0) == 0x80) ++length;
        const std::string_view sign = text.substr(0, length);
        text.remove_prefix(length);
        if (isOneOf(sign, LINE_BREAKS)) {
            if (!result.empty() && result.back() != lineBreak) result += lineBreak;
        } else if (!isOneOf(sign, OVERRIDES)) {
            result += sign;
        }
    }
    return result;
}

/// Matches one visible word character: a letter of any script, a combining mark, a digit or an underscore.
const std::string WORD = R"([[\p{L}\p{M}\p{Nd}\p{Pc}]--\p{Default_Ignorable_Code_Point}])";

std::string FormatUrlLinks(std::string_view text, const std::string& link) {
    std::string escaped = engine::EscapeRichText(text);
    if (text.find("://") == std::string_view::npos) return escaped;
    static const framework::TextPattern ADDRESS("(https?://[" + WORD + R"(\-.]+[)" + WORD + R"(\-=\&?%/]+))");
    return ADDRESS.Replace(std::move(escaped), link);
}

}  // namespace

std::string MessageFormatter::FormatMessage(std::string_view chatMessage, std::int64_t guildId) {
    const std::string tidy = Tidy(chatMessage, LONGEST_MESSAGE, '\n');
    const std::string_view message = tidy;
    // Only the writer's own words should decide the direction of the text, so mentions and links are
    // isolated.
    const auto setApart = [isolates = engine::AffectsTextDirection(message)](const std::string& part) {
        return isolates ? engine::IsolateDirection(part) : part;
    };
    const std::string link = setApart(R"(<link="$1"><color=#000077><u>$1</u></color></link>)");
    std::string result;
    std::size_t plain = 0;
    for (std::size_t at = message.find('@'); at != std::string_view::npos; at = message.find('@', at + 1)) {
        const std::string_view name = message.substr(at + 1, message.find_first_of(" @", at + 1) - at - 1);
        if (!IsGuildPlayer(name, guildId)) continue;
        result += FormatUrlLinks(message.substr(plain, at - plain), link);
        result += setApart("<b><color=#03688E>@" + engine::EscapeRichText(name) + "</color></b>");
        plain = at + 1 + name.size();
    }
    return result + FormatUrlLinks(message.substr(plain), link);
}

std::string MessageFormatter::FormatName(std::string_view name) {
    return Tidy(name, LONGEST_NAME, ' ');
}

bool MessageFormatter::IsGuildPlayer(std::string_view name, std::int64_t guildId) {
    const auto guild = FindGuild(guildId);
    if (!guild || !guild->members) return false;
    return std::ranges::any_of(guild->members->GetMembers(),
                               [name](const auto& member) { return member->Name() == name; });
}

}  // namespace client
