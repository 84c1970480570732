#include "client/chat/ChatChannel.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/localdata/LocalDataManager.h"
#include "game/localdata/StoredTime.h"
#include "game/model/BattleLog.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

std::array<ChatChannel, 4> ChatChannel::OfTabs(std::int64_t endingAfter) {
    std::array<ChatChannel, 4> channels{OfOwnGuild()};
    const auto* const log = GameServices::Data(&Root::battleLog);
    if (!log) return channels;
    const auto battles = log->GetActiveBattles(MyGuildId(), endingAfter);
    for (std::size_t i = 0; i < std::min<std::size_t>(2, battles.size()); ++i) {
        // Skip the battle if its enemy isn't known: the id 0 stands for the player's own guild.
        const std::int64_t enemy = battles[i]->Actions().GetGuild2(MyGuildId(), true);
        if (enemy != 0) channels[i + 1] = OfGuild(enemy);
    }
    channels.back().eventId = log->GetCurrentBossEvent(GameServices::GetCurrentTimestamp());
    return channels;
}

std::uint64_t ChatChannel::LastRead() const {
    auto* const data = GameServices::LocalData();
    if (!data || !*this) return 0;
    auto& markers = otherGuildId ? data->chatLastReadMessages : data->chatLastReadEventMessages;
    const std::uint64_t* const marker = markers.Get().Find(otherGuildId ? *otherGuildId : *eventId);
    if (!marker) return 0;
    const std::int64_t seconds = game::model::ChatEntry::ToSeconds(*marker);
    if (game::PlausibleTimeOrZero(seconds, GameServices::GetCurrentTimestamp()) == seconds) return *marker;
    // The marker's time is implausible, probably because the server's clock was wrong. The marker only counts
    // as long as the chat still has a message that new.
    const auto last = LastMessage();
    return last && last->TimestampNano() >= *marker ? *marker : 0;
}

void ChatChannel::MarkRead() const {
    auto* const data = GameServices::LocalData();
    const auto last = LastMessage();
    if (!data || !last || last->TimestampNano() <= LastRead()) return;
    auto& markers = otherGuildId ? data->chatLastReadMessages : data->chatLastReadEventMessages;
    const std::int64_t id = otherGuildId ? *otherGuildId : *eventId;
    markers.Modify([&](auto& read) { read.Set(id, last->TimestampNano()); });
}

std::vector<game::model::Chat::Entry> ChatChannel::Messages() const {
    const auto* const chat = GameServices::Data(&Root::chat);
    return chat && *this ? chat->GetAll(otherGuildId, eventId) : std::vector<game::model::Chat::Entry>();
}

game::model::Chat::Entry ChatChannel::LastMessage() const {
    const auto* const chat = GameServices::Data(&Root::chat);
    return chat && *this ? chat->GetLastMessage(otherGuildId, eventId) : nullptr;
}

std::int32_t ChatChannel::UnreadCount() const {
    const auto* const chat = GameServices::Data(&Root::chat);
    return chat && *this ? chat->GetUnreadMessagesCount(LastRead(), otherGuildId, eventId, MyId()) : 0;
}

bool ChatChannel::HasMyMessage(const std::string& text, std::uint64_t after) const {
    const auto messages = Messages();
    // Perhaps only the latest messages are loaded. If even the oldest of them is newer than `after`, the
    // message may have arrived without being among them.
    if (after > 0 && messages.size() > MIN_MESSAGES_COUNT && messages.front()->TimestampNano() > after)
        return true;
    return std::ranges::any_of(messages, [&](const auto& entry) {
        return entry->TimestampNano() > after && ValueOf(entry->senderId) == MyId() &&
               ValueOf(entry->message) == text;
    });
}

}  // namespace client
