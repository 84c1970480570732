#include "client/chat/ChatNotification.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

/// By the numbers of the chat's tabs.
std::array<ChatChannel, 4> FindChannels() {
    std::array<ChatChannel, 4> channels{ChatChannel::OfOwnGuild(), {}, {}, ChatChannel::OfCurrentEvent()};
    const auto enemies = ChatChannel::OfEnemies(GameServices::GetCurrentTimestamp());
    for (std::size_t i = 0; i < std::min<std::size_t>(2, enemies.size()); ++i) channels[i + 1] = enemies[i];
    return channels;
}

}  // namespace

void ChatNotification::Describe(engine::Descriptor<ChatNotification>& d) {
    using Notification = ChatNotification;
    d.RequiredFields<&Notification::_anyMessageSwitch, &Notification::_badgeSwitch,
                     &Notification::_unreadCount, &Notification::_slot>();
}

void ChatNotification::OnEvent(const game::model::ChatTabOpenedEventData& event) {
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    const bool isKnown = event.tabIndex >= 0 && event.tabIndex < 4;
    if (!isKnown || (settings && !settings->chatPreviewOpenedTab)) return;
    _openedChat = static_cast<ChatTabType>(event.tabIndex);
    Refresh();
}

void ChatNotification::OnEnable() {
    Listen(this);
    Refresh();
}

void ChatNotification::OnDisable() {
    StopListening(this);
}

void ChatNotification::Refresh() {
    const auto entry = GetLastMessage();
    const auto* const translations = GameServices::Data(&Root::translatedChat);
    _slot->Setup(entry, translations && entry ? translations->GetTranslated(*entry) : nullptr, MyGuildId(),
                 {});
    _anyMessageSwitch->SetState(entry != nullptr);
    UpdateBadge();
}

void ChatNotification::UpdateBadge() {
    std::int32_t count = 0;
    for (const ChatChannel& channel : FindChannels()) count += channel.UnreadCount();
    _unreadCount->SetText(count);
    _badgeSwitch->SetState(count > 0);
}

game::model::Chat::Entry ChatNotification::GetLastMessage() {
    const auto channels = FindChannels();
    const ChatChannel& opened = channels[static_cast<std::size_t>(_openedChat)];
    // For good, also when there is such a conversation again.
    if (!opened) _openedChat = ChatTabType::MyGuildChat;
    const auto last = opened.LastMessage();
    return last ? last : ChatChannel::OfOwnGuild().LastMessage();
}

}  // namespace client
