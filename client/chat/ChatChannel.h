#pragma once

#include <array>
#include <compare>

#include "game/model/Chat.h"

namespace client {

/// One of the player's conversations: with the own guild, with the guild of an enemy, or with all who hunt a
/// boss. It may be none of them, and then nothing has been said there.
struct ChatChannel {
    /// If the server sends more messages than this at first, it may have older ones.
    static constexpr std::size_t MIN_MESSAGES_COUNT = 10;

    static ChatChannel OfGuild(std::int64_t id) { return {.otherGuildId = id}; }
    static ChatChannel OfOwnGuild() { return OfGuild(0); }

    /// In the order of the chat's tabs: with the own guild, with the guilds of the first two battles that end
    /// after this moment, and with the hunters. None where there is no such battle or boss.
    static std::array<ChatChannel, 4> OfTabs(std::int64_t endingAfter);

    explicit operator bool() const { return otherGuildId || eventId.value_or(0) != 0; }
    bool operator==(const ChatChannel&) const = default;

    /// When the newest message was written that the player has read, in nanoseconds.
    std::uint64_t LastRead() const;
    /// The player knows all that has been said.
    void MarkRead() const;

    std::vector<game::model::Chat::Entry> Messages() const;
    game::model::Chat::Entry LastMessage() const;
    /// Without the player's own messages.
    std::int32_t UnreadCount() const;
    /// Whether the player has said this here after that time. True as well if the list no longer reaches back
    /// so far.
    bool HaveISaid(const std::string& text, std::uint64_t after) const;

    game::model::Chat::Id otherGuildId;
    game::model::Chat::Id eventId;
};

}  // namespace client
