#pragma once

#include <array>
#include <compare>

#include "game/model/Chat.h"

namespace client {

/// One of the player's conversations: with their own guild, with an enemy guild, or in a boss event. An empty
/// channel has no messages.
struct ChatChannel {
    /// If the server sends more messages of a chat than this at first, it may have older ones.
    static constexpr std::size_t MIN_MESSAGES_COUNT = 10;

    static ChatChannel OfGuild(std::int64_t id) { return {.otherGuildId = id}; }
    static ChatChannel OfOwnGuild() { return OfGuild(0); }

    /// Returns the channels in the usual order of the chat's tabs: the player's guild, the enemies in the
    /// first two battles that end after `endingAfter`, and the boss event. A channel is empty if there is no
    /// such battle or boss.
    static std::array<ChatChannel, 4> OfTabs(std::int64_t endingAfter);

    explicit operator bool() const { return otherGuildId || eventId.value_or(0) != 0; }
    bool operator==(const ChatChannel&) const = default;

    /// Returns the timestamp of the newest message that the player has read, in nanoseconds; 0 if there is
    /// none.
    std::uint64_t LastRead() const;
    /// Marks all loaded messages of this channel as read.
    void MarkRead() const;

    std::vector<game::model::Chat::Entry> Messages() const;
    game::model::Chat::Entry LastMessage() const;
    /// Doesn't count the player's own messages.
    std::int32_t UnreadCount() const;
    /// Whether the player has written `text` in this channel after the time `after`, in nanoseconds. Also
    /// true if older messages that aren't loaded may contain it, unless `after` is 0.
    bool HasMyMessage(const std::string& text, std::uint64_t after) const;

    game::model::Chat::Id otherGuildId;
    game::model::Chat::Id eventId;
};

}  // namespace client
