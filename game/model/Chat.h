#pragma once

#include <functional>
#include <optional>

#include "framework/databinding/Map.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

namespace game::model {

enum class ChatMessageType : std::int32_t {
    Normal = 0,
    Special = 1,
    /// Sent by the guild master to all members.
    GmAll = 2,
    /// A shared battle line and a shared critical attack. Their text is a comma-separated list of fields.
    LineInfo = 3,
    CritInfo = 4,
    /// Sent by a deputy to all members.
    DeputyAll = 5
};

class ChatEntry : public framework::NodeOf<ChatEntry> {
public:
    /// What a shared message refers to. Fields that its text doesn't contain are 0 or missing.
    struct ShareInfo {
        std::int64_t battleId = 0;
        std::int32_t lineIndex = 0;
        std::int32_t shieldsCount = 0;
        framework::Text sharedName;
        std::int64_t otherGuildId = 0;
    };

    static void Describe(framework::NodeTable& table);

    /// Sets the message's time from its key in the chat: an underscore, followed by the nanoseconds since
    /// 1970.
    void SetKey(std::string_view key);
    std::uint64_t TimestampNano() const { return _timestampNano; }
    std::int64_t TimestampSeconds() const { return ToSeconds(_timestampNano); }
    static std::int64_t ToSeconds(std::uint64_t timestampNano);

    /// Reads only the battle and the line, which both kinds of shared messages contain.
    ShareInfo GetShareInfoMessage() const;
    ShareInfo GetLineShareInfoMessage() const;
    ShareInfo GetCritShareInfoMessage() const;

    framework::Leaf<std::int64_t> senderId;
    framework::Leaf<framework::Text> message;
    framework::Leaf<ChatMessageType> type;
    /// The other guild in the chat; 0 in the chat of the player's own guild.
    framework::Leaf<std::int64_t> guild2Id;
    framework::Leaf<std::int64_t> pinnedTimestamp;
    framework::Leaf<std::int64_t> eventId;

private:
    std::uint64_t _timestampNano = 0;
};

/// The messages of all chats. One chat is selected by the id of the other guild, which is 0 for the chat of
/// the player's guild. If that id is missing, the id of a boss event selects the event's chat. Without either
/// id, no messages are found.
class Chat : public framework::Map<std::string, ChatEntry> {
public:
    using Id = std::optional<std::int64_t>;
    using Entry = std::shared_ptr<ChatEntry>;
    /// The time of the last message that the player has read in each chat, in nanoseconds.
    using ReadMarkers = framework::OrderedMap<std::int64_t, std::uint64_t>;

    static std::function<bool(const ChatEntry&)> GetValidMessageFunc(Id otherGuildId, Id eventId);

    /// Oldest first.
    std::vector<Entry> GetAll(Id otherGuildId, Id eventId) const;
    Entry GetLastMessage(Id otherGuildId, Id eventId) const;
    /// Doesn't count the player's own messages.
    std::int32_t GetUnreadMessagesCount(std::uint64_t lastMessageTimestamp, Id otherGuildId, Id eventId,
                                        std::int64_t myPlayerId) const;

    /// Returns the latest message in the chat of the player's guild and in those with `guildId1` and
    /// `guildId2`.
    Entry GetAnyLastMessage(Id guildId1, Id guildId2) const;
    /// Counts the unread messages in the chats that `GetAnyLastMessage` reads and in the event's, except for
    /// the player's own.
    std::int32_t GetAnyUnreadMessagesCount(const ReadMarkers& lastMessageTimestamps,
                                           const ReadMarkers& lastEventMessageTimestamps, Id guildId1,
                                           Id guildId2, Id eventId, std::int64_t myPlayerId) const;

    /// Starts recording whether the following updates mention the last message of each chat.
    void BeginMentions();
    /// Call this once the server has sent the latest messages of each chat. If a chat has new messages, but
    /// the server hasn't repeated the one that was the latest at `BeginMentions`, messages may be missing in
    /// between. That one and all older ones are then removed.
    void DropUnmentioned();

protected:
    void OnUpdate() override;
};

class TranslatedChatEntry : public framework::NodeOf<TranslatedChatEntry> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<framework::Text> message;
};

/// Translated messages. Each has the same key as the original in `Chat`.
class TranslatedChat : public framework::Map<std::string, TranslatedChatEntry> {
public:
    std::shared_ptr<TranslatedChatEntry> GetTranslated(const ChatEntry& entry) const;
};

}  // namespace game::model
