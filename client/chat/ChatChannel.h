#pragma once

#include <compare>

#include "game/model/Chat.h"

namespace client {

/// One of the player's conversations: with the own guild, with the guild of an enemy, or with all who hunt a
/// boss. It may be none of them, and then nothing has been said there.
struct ChatChannel {
    static ChatChannel OfGuild(std::int64_t id) { return {.otherGuildId = id}; }
    static ChatChannel OfOwnGuild() { return OfGuild(0); }
    static ChatChannel OfEvent(std::int64_t id) { return {.eventId = id}; }

    /// Those with the guilds of the battles that end after this moment, in their order.
    static std::vector<ChatChannel> OfEnemies(std::int64_t endingAfter);
    /// None while no boss is hunted.
    static ChatChannel OfCurrentEvent();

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

    game::model::Chat::Id otherGuildId;
    game::model::Chat::Id eventId;
};

}  // namespace client
