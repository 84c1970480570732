#include "client/chat/ChatChannel.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/BattleLog.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

std::vector<ChatChannel> ChatChannel::OfEnemies(std::int64_t endingAfter) {
    std::vector<ChatChannel> channels;
    const auto* const log = GameServices::Data(&Root::battleLog);
    if (!log) return channels;
    for (const auto& battle : log->GetActiveBattles(MyGuildId(), endingAfter)) {
        // 0 would be the own guild.
        const std::int64_t enemy = battle->Actions().GetGuild2(MyGuildId(), true);
        channels.push_back(enemy != 0 ? OfGuild(enemy) : ChatChannel());
    }
    return channels;
}

ChatChannel ChatChannel::OfCurrentEvent() {
    const auto* const log = GameServices::Data(&Root::battleLog);
    return {.eventId = log ? log->GetCurrentBossEvent(GameServices::GetCurrentTimestamp()) : std::nullopt};
}

std::uint64_t ChatChannel::LastRead() const {
    auto* const data = GameServices::LocalData();
    if (!data || !*this) return 0;
    auto& markers = otherGuildId ? data->chatLastReadMessages : data->chatLastReadEventMessages;
    const std::uint64_t* const marker = markers.Get().Find(otherGuildId ? *otherGuildId : *eventId);
    return marker ? *marker : 0;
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

}  // namespace client
