/*
 * Keeps the messages of all chats in one map and picks out a single chat by comparing channels. A
 * message gets its time from its map key on each update, and sorting, finding the latest message
 * and counting unread ones all rely on that time. `GetValidMessageFunc` decides for all these
 * queries which messages belong to a chat. To detect gaps, `BeginMentions` must run before the
 * updates with the latest messages and `DropUnmentioned` after them.
 */
#include "game/model/Chat.h"

#include <algorithm>
#include <map>

#include "framework/core/StringExtensions.h"

namespace game::model {

namespace {

/// The comma-separated fields of a shared message. A comma in a player's name also separates fields.
class ShareFields {
public:
    // Splits at each comma and keeps empty fields, so that later fields keep their index: "12,,7"
    // gives "12", "" and "7". A missing message gives no fields at all.
    explicit ShareFields(const framework::Leaf<framework::Text>& message) {
        const framework::Text text = ValueOf(message);
        if (!text) return;
        std::size_t start = 0;
        for (std::size_t comma; (comma = text->find(',', start)) != std::string::npos; start = comma + 1)
            _fields.push_back(text->substr(start, comma - start));
        _fields.push_back(text->substr(start));
    }

    framework::Text Text(std::size_t index) const {
        return index < _fields.size() ? framework::Text(_fields[index]) : std::nullopt;
    }
    // Gives 0 both for a missing field and for one that isn't a number.
    template <class T>
    T Number(std::size_t index) const {
        return framework::StringExtensions::ParseNumber<T>(Text(index).value_or("")).value_or(0);
    }

private:
    std::vector<std::string> _fields;
};

// An id of 0 means the chat of the player's guild, which the callers read separately. It therefore
// counts as not chosen, like a missing id.
bool IsChosen(const Chat::Id& id) {
    return id.value_or(0) != 0;
}

/// Identifies a chat: {boss event, other guild}. At most one is set; both are 0 for the chat of the player's
/// guild.
using Channel = std::pair<std::int64_t, std::int64_t>;

// The event takes precedence: an entry with event 7 and guild 5 belongs to {7, 0}. Channels can
// only be compared because `GetValidMessageFunc` also sets the unused half to 0.
Channel ChannelOf(const ChatEntry& entry) {
    const std::int64_t event = ValueOf(entry.eventId);
    return {event, event != 0 ? 0 : ValueOf(entry.guild2Id)};
}

}  // namespace

void ChatEntry::Describe(framework::NodeTable& table) {
    table.Add("p", &ChatEntry::senderId);
    table.Add("msg", &ChatEntry::message);
    table.Add("t", &ChatEntry::type);
    table.Add("g2", &ChatEntry::guild2Id);
    table.Add("pin", &ChatEntry::pinnedTimestamp);
    table.Add("be", &ChatEntry::eventId);
}

void ChatEntry::SetKey(std::string_view key) {
    // If the key has nothing but underscores, the search returns `npos`. The limit keeps
    // `remove_prefix` within the key, and the time then becomes 0.
    key.remove_prefix(std::min(key.find_first_not_of('_'), key.size()));
    _timestampNano = framework::StringExtensions::ParseNumber<std::uint64_t>(key).value_or(0);
}

std::int64_t ChatEntry::ToSeconds(std::uint64_t timestampNano) {
    constexpr std::uint64_t SECOND_IN_NANOSECONDS = 1'000'000'000;
    // Rounds down: 1,999,999,999 nanoseconds are 1 second.
    return static_cast<std::int64_t>(timestampNano / SECOND_IN_NANOSECONDS);
}

ChatEntry::ShareInfo ChatEntry::GetShareInfoMessage() const {
    const ShareFields fields(message);
    return {.battleId = fields.Number<std::int64_t>(0), .lineIndex = fields.Number<std::int32_t>(1)};
}

ChatEntry::ShareInfo ChatEntry::GetLineShareInfoMessage() const {
    const ShareFields fields(message);
    ShareInfo info = GetShareInfoMessage();
    info.sharedName = fields.Text(2);
    info.otherGuildId = fields.Number<std::int64_t>(3);
    return info;
}

// Here the number of shields comes before the name, which moves the name and the guild back by one
// field: "12,0,3,Ann,34".
ChatEntry::ShareInfo ChatEntry::GetCritShareInfoMessage() const {
    const ShareFields fields(message);
    ShareInfo info = GetShareInfoMessage();
    info.shieldsCount = fields.Number<std::int32_t>(2);
    info.sharedName = fields.Text(3);
    info.otherGuildId = fields.Number<std::int64_t>(4);
    return info;
}

std::function<bool(const ChatEntry&)> Chat::GetValidMessageFunc(Id otherGuildId, Id eventId) {
    if (!otherGuildId && !eventId) return [](const ChatEntry&) { return false; };
    // A given guild id wins over the event, even if it is 0. To select an event's chat, callers
    // must therefore leave the guild id empty rather than pass 0.
    const Channel channel(otherGuildId ? 0 : *eventId, otherGuildId.value_or(0));
    // Ignore entries without a text: when a message is pinned, the server also reports this to players who
    // never received the message.
    return [channel](const ChatEntry& entry) { return entry.message && ChannelOf(entry) == channel; };
}

std::vector<Chat::Entry> Chat::GetAll(Id otherGuildId, Id eventId) const {
    const auto isValid = GetValidMessageFunc(otherGuildId, eventId);
    std::vector<Entry> entries;
    for (const auto& [key, entry] : Value())
        if (isValid(*entry)) entries.push_back(entry);
    // Messages with the same time keep their order from the map.
    std::ranges::stable_sort(entries, {}, &ChatEntry::TimestampNano);
    return entries;
}

Chat::Entry Chat::GetLastMessage(Id otherGuildId, Id eventId) const {
    const auto isValid = GetValidMessageFunc(otherGuildId, eventId);
    Entry last;
    for (const auto& [key, entry] : Value())
        if (isValid(*entry) && (!last || entry->TimestampNano() > last->TimestampNano())) last = entry;
    return last;
}

std::int32_t Chat::GetUnreadMessagesCount(std::uint64_t lastMessageTimestamp, Id otherGuildId, Id eventId,
                                          std::int64_t myPlayerId) const {
    const auto isValid = GetValidMessageFunc(otherGuildId, eventId);
    std::int32_t count = 0;
    for (const auto& [key, entry] : Value())
        if (entry->TimestampNano() > lastMessageTimestamp && isValid(*entry) &&
            ValueOf(entry->senderId) != myPlayerId)
            ++count;
    return count;
}

Chat::Entry Chat::GetAnyLastMessage(Id guildId1, Id guildId2) const {
    Entry last = GetLastMessage(0, {});
    for (const Id& guildId : {guildId1, guildId2}) {
        // A missing id would find nothing, and 0 would search the guild's chat a second time.
        if (!IsChosen(guildId)) continue;
        const Entry other = GetLastMessage(guildId, {});
        if (other && (!last || other->TimestampNano() > last->TimestampNano())) last = other;
    }
    return last;
}

std::int32_t Chat::GetAnyUnreadMessagesCount(const ReadMarkers& lastMessageTimestamps,
                                             const ReadMarkers& lastEventMessageTimestamps, Id guildId1,
                                             Id guildId2, Id eventId, std::int64_t myPlayerId) const {
    const auto lastRead = [](const ReadMarkers& markers, std::int64_t id) {
        const std::uint64_t* const marker = markers.Find(id);
        // Without a marker the player has read nothing in this chat, so every message with a time
        // above 0 is later than the marker.
        return marker ? *marker : 0;
    };
    std::int32_t count = GetUnreadMessagesCount(lastRead(lastMessageTimestamps, 0), 0, {}, myPlayerId);
    // The two ids should differ, because each chosen id adds its chat's count.
    for (const Id& id : {guildId1, guildId2})
        if (IsChosen(id))
            count += GetUnreadMessagesCount(lastRead(lastMessageTimestamps, *id), id, {}, myPlayerId);
    if (IsChosen(eventId))
        count +=
            GetUnreadMessagesCount(lastRead(lastEventMessageTimestamps, *eventId), {}, eventId, myPlayerId);
    return count;
}

void Chat::OnUpdate() {
    // The time isn't among the described fields, so it has to be taken from the key before
    // anything compares messages.
    for (const auto& [key, entry] : Value()) entry->SetKey(key);
}

// Works in two passes: the first finds the latest message with a text in each chat, the second
// registers the keys of these messages. A chat that only has entries without a text keeps a null
// pointer, which equals no entry, so nothing is registered for it.
void Chat::BeginMentions() {
    std::map<Channel, Entry> last;
    for (const auto& [key, entry] : Value()) {
        Entry& latest = last[ChannelOf(*entry)];
        if (entry->message && (!latest || entry->TimestampNano() > latest->TimestampNano())) latest = entry;
    }
    for (const auto& [key, entry] : Value())
        if (last[ChannelOf(*entry)] == entry) Map::BeginMentions(key);
}

// Suppose a chat had messages at 10 and 20 at `BeginMentions`. If the updates bring 40 and 50 but
// don't repeat 20, then 10 and 20 are removed. If they bring nothing for this chat, both stay.
void Chat::DropUnmentioned() {
    for (const std::string& lastKey : TakeUnmentioned()) {
        const Entry last = Get(lastKey);
        // Already removed together with a later message of the same chat.
        if (!last) continue;
        // The keys are collected first and removed after the loop, because removing entries while
        // iterating over the map could invalidate the iteration. They include `lastKey` itself.
        std::vector<std::string> known;
        bool isFollowed = false;
        for (const auto& [key, entry] : Value()) {
            if (ChannelOf(*entry) != ChannelOf(*last)) continue;
            if (entry->TimestampNano() <= last->TimestampNano())
                known.push_back(key);
            else
                isFollowed = isFollowed || entry->message;
        }
        if (isFollowed)
            for (const std::string& key : known) Remove(key);
    }
}

void TranslatedChatEntry::Describe(framework::NodeTable& table) {
    table.Add("msg", &TranslatedChatEntry::message);
}

std::shared_ptr<TranslatedChatEntry> TranslatedChat::GetTranslated(const ChatEntry& entry) const {
    // Rebuilds the key from the time, in the form that `ChatEntry::SetKey` reads: an underscore
    // and the nanoseconds.
    return Get("_" + std::to_string(entry.TimestampNano()));
}

}  // namespace game::model
