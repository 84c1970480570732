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
    /// From the guild master to all members.
    GmAll = 2,
    /// A shared line of a battle, and a shared critical attack: the text is a list of fields.
    LineInfo = 3,
    CritInfo = 4,
    /// From a deputy to all members.
    DeputyAll = 5
};

class ChatEntry : public framework::NodeOf<ChatEntry> {
public:
    /// What a shared message points to. Fields that the text lacks are 0 or missing.
    struct ShareInfo {
        std::int64_t battleId = 0;
        std::int32_t lineIndex = 0;
        std::int32_t shieldsCount = 0;
        framework::Text sharedName;
        std::int64_t otherGuildId = 0;
    };

    static void Describe(framework::NodeTable& table);

    /// The message's time is its key in the chat: an underscore and the nanoseconds since 1970.
    void SetKey(std::string_view key);
    std::uint64_t TimestampNano() const { return _timestampNano; }
    std::int64_t TimestampSeconds() const { return ToSeconds(_timestampNano); }
    static std::int64_t ToSeconds(std::uint64_t timestampNano);

    /// The battle and line of either kind.
    ShareInfo GetShareInfoMessage() const;
    ShareInfo GetLineShareInfoMessage() const;
    ShareInfo GetCritShareInfoMessage() const;

    framework::Leaf<std::int64_t> senderId;
    framework::Leaf<framework::Text> message;
    framework::Leaf<ChatMessageType> type;
    /// 0 in the chat of the player's own guild.
    framework::Leaf<std::int64_t> guild2Id;
    framework::Leaf<std::int64_t> pinnedTimestamp;
    framework::Leaf<std::int64_t> eventId;

private:
    std::uint64_t _timestampNano = 0;
};

/// The messages of all chats. One chat is chosen by the other guild's id, 0 for the own guild's, or else by
/// the id of a boss event; without either there are no messages.
class Chat : public framework::Map<std::string, ChatEntry> {
public:
    using Id = std::optional<std::int64_t>;
    using Entry = std::shared_ptr<ChatEntry>;
    /// The time of the last message that was read in each chat, in nanoseconds.
    using ReadMarkers = framework::OrderedMap<std::int64_t, std::uint64_t>;

    static std::function<bool(const ChatEntry&)> GetValidMessageFunc(Id otherGuildId, Id eventId);

    /// The oldest first.
    std::vector<Entry> GetAll(Id otherGuildId, Id eventId) const;
    Entry GetLastMessage(Id otherGuildId, Id eventId) const;
    /// Without the player's own.
    std::int32_t GetUnreadMessagesCount(std::uint64_t lastMessageTimestamp, Id otherGuildId, Id eventId,
                                        std::int64_t myPlayerId) const;

    /// Of the own guild's chat and of those with these guilds.
    Entry GetAnyLastMessage(Id guildId1, Id guildId2) const;
    /// The same with the chat of an event.
    std::int32_t GetAnyUnreadMessagesCount(const ReadMarkers& lastMessageTimestamps,
                                           const ReadMarkers& lastEventMessageTimestamps, Id guildId1,
                                           Id guildId2, Id eventId, std::int64_t myPlayerId) const;

    /// Of each chat only the last message has to be mentioned.
    void BeginMentions();
    /// For when the latest messages of each chat have been told. One whose last message they don't reach back
    /// to begins anew with them, so that none is missing in between.
    void DropUnmentioned();

protected:
    void OnUpdate() override;
};

class TranslatedChatEntry : public framework::NodeOf<TranslatedChatEntry> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<framework::Text> message;
};

/// Has the keys of the messages that were translated.
class TranslatedChat : public framework::Map<std::string, TranslatedChatEntry> {
public:
    std::shared_ptr<TranslatedChatEntry> GetTranslated(const ChatEntry& entry) const;
};

}  // namespace game::model
