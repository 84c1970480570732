#include "client/chat/ChatNotification.h"

#include "client/core/GameServices.h"
#include "client/core/GuildBattle.h"
#include "client/core/PeopleLookup.h"
#include "game/model/BattleLog.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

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
    if (IsActiveAndEnabled()) Refresh();
}

void ChatNotification::Awake() {
    // Not in `OnEnable`, because this preview is disabled while the player switches tabs in the chat.
    if (auto* const hub = framework::Services::Events())
        hub->Subscribe<game::model::ChatTabOpenedEventData>(this);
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
    const auto* const chat = GameServices::Data(&Root::chat);
    const auto* const translations = GameServices::Data(&Root::translatedChat);
    _slot->Setup(entry, translations && entry ? translations->GetTranslated(*entry) : nullptr, MyGuildId(),
                 {});
    // Request the sender's name if it isn't known, for example because they have left the guild.
    const std::int64_t sender = entry ? ValueOf(entry->senderId) : 0;
    if (sender != std::exchange(_sender, sender) && sender != 0)
        RequestProfileInBackground(sender, [sender] { return FindPerson(sender).name.empty(); });
    _anyMessageSwitch->SetState(chat && chat->IsLoaded() ? entry != nullptr : 2);
    UpdateBadge();
}

void ChatNotification::UpdateBadge() {
    std::int32_t count = 0;
    for (const ChatChannel& channel : ChatChannel::OfTabs(GameServices::GetCurrentTimestamp()))
        count += channel.UnreadCount();
    _unreadCount->SetText(count);
    // Hide the badge until the list of battles has loaded. Only then is it known which conversations exist.
    _badgeSwitch->SetState(count > 0 && AreGuildBattlesLoaded());
}

game::model::Chat::Entry ChatNotification::GetLastMessage() {
    const auto channels = ChatChannel::OfTabs(GameServices::GetCurrentTimestamp());
    const ChatChannel& opened = channels[static_cast<std::size_t>(_openedChat)];
    // If the opened tab has no conversation any more, return to the guild's own chat, and stay there even if
    // the tab gets another conversation later.
    if (!opened) _openedChat = ChatTabType::MyGuildChat;
    _shown = opened.LastMessage() ? opened : ChatChannel::OfOwnGuild();
    return _shown.LastMessage();
}

}  // namespace client
