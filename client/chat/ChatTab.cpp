/*
 * Shows one conversation of the chat and keeps it up to date. `Setup` stores the channel, and
 * `RefreshChat` copies its messages, finds the first unread one and rebuilds the list, which calls
 * back `SetupSlot` for the rows it needs. `_channel` is the conversation the tab has now, while
 * `_shown` is the one on display. Enabling the tab starts afresh and announces its index, and
 * disabling it marks the displayed messages as read. Pulling loads older messages through
 * `LoadOlder`, and `FinishPull` decides whether another pull is possible.
 */
#include "client/chat/ChatTab.h"

#include "client/chat/MyChatSlot.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/members/GuildMasterTips.h"
#include "framework/core/Bind.h"
#include "framework/core/Culture.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

using game::model::ChatMessageType;
using game::model::Root;

namespace {

/// After a pause as long as this, a message shows its sender's name again.
constexpr std::int64_t PAUSE_SECONDS = 300;

std::chrono::local_days DayOf(std::int64_t timestamp) {
    // Rounds down to the local calendar day, so 23:59 and 00:01 are on different days although two
    // minutes apart.
    return std::chrono::floor<std::chrono::days>(framework::TimeUtils::TimestampToDateTime(timestamp));
}

std::string DayText(std::int64_t timestamp) {
    auto* const localization = GameServices::Localization();
    // Counts calendar days, not spans of 24 hours: at 00:10, a message from 23:50 is from
    // yesterday. Older messages get the date, as do all if there is no localization.
    const auto daysAgo = DayOf(GameServices::GetCurrentTimestamp()) - DayOf(timestamp);
    if (localization && daysAgo.count() == 0) return localization->Translate("T_TODAY");
    if (localization && daysAgo.count() == 1) return localization->Translate("T_YESTERDAY");
    return framework::Culture::Current().Format(DayOf(timestamp), "d").value_or("");
}

bool ContinuesPrevious(const game::model::ChatEntry& message, const game::model::ChatEntry& before) {
    // Compares with the message directly before, so a series can last longer than the pause.
    // Messages at 0, 200 and 400 seconds form one series, but a gap of exactly 300 starts a new
    // one.
    return ValueOf(message.senderId) == ValueOf(before.senderId) &&
           ValueOf(message.type) == ChatMessageType::Normal &&
           ValueOf(before.type) == ChatMessageType::Normal &&
           message.TimestampSeconds() - before.TimestampSeconds() < PAUSE_SECONDS;
}

/// Returns the latest pinned message, even if its pin has expired. Null if there is none.
game::model::Chat::Entry FindPinned(const std::vector<game::model::Chat::Entry>& messages) {
    const auto isPinned = [](const game::model::Chat::Entry& entry) {
        const ChatMessageType type = ValueOf(entry->type);
        return (type == ChatMessageType::GmAll || type == ChatMessageType::DeputyAll) &&
               ValueOf(entry->pinnedTimestamp) >= 1;
    };
    // Searches from the back, where the newest messages are.
    const auto found = std::ranges::find_if(messages.rbegin(), messages.rend(), isPinned);
    return found == messages.rend() ? nullptr : *found;
}

/// Returns the pinned message from the guild's own data, for when the message itself isn't loaded. It has no
/// timestamp and so counts as older than all loaded messages. Null if nothing is pinned.
game::model::Chat::Entry PinOfMyGuild() {
    const auto guild = FindMyGuildWithPin();
    if (!guild) return nullptr;
    const auto master = FindMyGuildMaster();
    auto pinned = std::make_shared<game::model::ChatEntry>();
    pinned->senderId = std::make_shared<framework::Primitive<std::int64_t>>();
    // The sender is the guild's master, or 0 if the master isn't known.
    pinned->senderId->Update(master ? master->id : 0);
    pinned->message = guild->pinMessage;
    return pinned;
}

ChatSlot::TranslatedPtr FindTranslation(const game::model::ChatEntry& entry) {
    const auto* const translations = GameServices::Data(&Root::translatedChat);
    return translations ? translations->GetTranslated(entry) : nullptr;
}

}  // namespace

void ChatTab::Describe(engine::Descriptor<ChatTab>& d) {
    using Tab = ChatTab;
    d.RequiredFields<&Tab::_list, &Tab::_emptySwitch, &Tab::_pullScroll, &Tab::_pinnedSlotTop>();
    d.Fields<&Tab::_tabIndex, &Tab::_button, &Tab::_pinMessageTipPosition>();
}

void ChatTab::Setup(const ChatChannel& channel) {
    _channel = channel;
    _button->Setup(channel);
    UpdateBadge();
}

void ChatTab::RefreshChat() {
    // If the tab loses its conversation while open, `_shown` keeps the former one, so its messages
    // stay on display.
    if (_channel) _shown = _channel;
    if (!_shown) return;
    // Read before `_messages` is replaced, because `FinishPull` needs both counts to tell whether
    // something was loaded.
    const std::size_t formerCount = _messages.size();
    _messages = _shown.Messages();
    // Must precede `Rebuild`, which fills slots through `SetupSlot`, and that reads both
    // `_messages` and `_firstNew`.
    _firstNew = FirstNew();
    std::vector<std::uint64_t> times;
    times.reserve(_messages.size());
    for (const auto& entry : _messages) times.push_back(entry->TimestampNano());
    _list->Rebuild(times, [this](ChatSlot& slot, int index) { SetupSlot(slot, index); });
    // The flag is cleared only once there are messages. If the tab opens before the chat has
    // loaded, the jump to the unread messages thus waits for the first refresh that brings some.
    // Later refreshes leave the scrolling to the list.
    if (!_messages.empty() && std::exchange(_isJustOpened, false)) ScrollToNewMessages();
    FinishPull(formerCount);
    ShowPinned();
    const auto* const chat = GameServices::Data(&Root::chat);
    _emptySwitch->SetState(chat && chat->IsLoaded() && _messages.empty());
    UpdateBadge();
}

void ChatTab::CloseAllMenus() {
    _list->ForEachSlot([](ChatSlot& slot) { slot.HideMenus(); });
}

void ChatTab::AfterLastMessageSeen() {
    auto* const data = GameServices::LocalData();
    const auto last = _channel.LastMessage();
    // The tip is for a guild master whose own announcement is the last message. It waits until the
    // general chat tips have been seen and is skipped once it has been seen itself.
    if (!_pinMessageTipPosition || !data || !last || ValueOf(last->type) != ChatMessageType::GmAll ||
        ValueOf(last->senderId) != MyId() || !data->seenGuildMasterChatTips.Get() ||
        data->seenGuildMasterPinMessageTips.Get())
        return;
    // Only rows in or near the view have slots, so without scrolling the loop below might not find
    // the last message.
    _list->ScrollToEnd();
    // Point the tip at the pin button, whose position depends on the length of the message.
    _list->ForEachSlot([&](const ChatSlot& slot) {
        const auto* const own = dynamic_cast<const MyChatSlot*>(&slot);
        if (!own || own->Entry() != last) return;
        // Takes just the horizontal position from the button and keeps the tip's own height and
        // depth.
        const engine::Vec3 place = _pinMessageTipPosition->WorldPosition();
        _pinMessageTipPosition->SetWorldPosition(
            {own->PinButton().WorldBounds().Center().x, place.y, place.z});
    });
    GuildMasterTips::Offer(PanelType::GuildMasterPinMessageTips,
                           {_pinMessageTipPosition, _pinMessageTipPosition},
                           data->seenGuildMasterPinMessageTips);
}

bool ChatTab::SendChatMessage(std::string_view message, std::function<void(bool success)> onFinish,
                              std::function<void()> onLost) {
    auto* const game = GameServices::Gameplay();
    // When this returns false, nothing is sent and neither callback runs. A result of true means
    // that the request was handed over, not that it succeeded.
    if (!game || !_channel) return false;
    game->guildActions.SendGuildChat(message, _channel.otherGuildId, _channel.eventId,
                                     game->Await(std::move(onFinish), std::move(onLost)));
    return true;
}

void ChatTab::OnEnable() {
    // Emptying the messages makes the former count 0 in `RefreshChat`, so `FinishPull` doesn't
    // keep the result of a pull from before the tab was closed.
    _shown = {};
    _messages.clear();
    _isJustOpened = true;
    _pullScroll->Setup([this] { return LoadOlder(); });
    RefreshChat();
    // `ChatNotification` listens to this event to learn which conversation to preview.
    game::model::RaiseEvent<game::model::ChatTabOpenedEventData>(_tabIndex);
}

void ChatTab::OnDisable() {
    // Done on leaving rather than on opening, because `FirstNew` compares with the last read time
    // at each refresh. Marking earlier would remove the marker of the first unread message while
    // the player is still reading.
    _shown.MarkRead();
    UpdateBadge();
}

void ChatTab::ScrollToNewMessages() {
    if (_firstNew >= 0)
        _list->ScrollTo(_firstNew);
    else
        _list->ScrollToEnd();
}

void ChatTab::SetupSlot(ChatSlot& slot, int index) {
    const auto place = static_cast<std::size_t>(index);
    const auto& entry = _messages[place];
    slot.Setup(entry, FindTranslation(*entry), MyGuildId(), framework::Bind<&ChatTab::CloseAllMenus>(this));
    RequestMissingName(ValueOf(entry->senderId));
    // The oldest loaded message has no predecessor and so gets a heading for its day. When older
    // messages are loaded, the rebuild works this out again.
    const auto* const before = place > 0 ? _messages[place - 1].get() : nullptr;
    const std::int64_t time = entry->TimestampSeconds();
    const bool isNewDay = !before || DayOf(before->TimestampSeconds()) != DayOf(time);
    const bool isFirstNew = index == _firstNew;
    slot.SetPlace(
        {.day = isNewDay ? DayText(time) : "",
         .isFirstNew = isFirstNew,
         .continuesPrevious = before && !isNewDay && !isFirstNew && ContinuesPrevious(*entry, *before)});
}

/// Requests the profile of a sender whose name isn't known, such as a former member of the guild. All
/// messages are refreshed when it arrives.
void ChatTab::RequestMissingName(std::int64_t sender) {
    const auto isMissing = [this, sender] {
        return FindPerson(sender).name.empty() && !_requestedProfiles.contains(sender);
    };
    // Remembers the sender whatever the outcome. Otherwise a player whose name stays empty would
    // be requested again whenever one of their messages gets a slot.
    const auto remember = [this, sender](bool) { _requestedProfiles.insert(sender); };
    if (sender != MyId() && isMissing())
        RequestProfileInBackground(sender, framework::Bind(this, isMissing), framework::Bind(this, remember));
}

int ChatTab::FirstNew() const {
    // The player's own messages never count as new, even if they are later than the last read
    // time.
    const auto isNew = [lastRead = _shown.LastRead(), me = MyId()](const auto& entry) {
        return entry->TimestampNano() > lastRead && ValueOf(entry->senderId) != me;
    };
    const auto first = std::ranges::find_if(_messages, isNew);
    return first == _messages.end() ? -1 : static_cast<int>(first - _messages.begin());
}

void ChatTab::ShowPinned() {
    auto pinned = FindPinned(_messages);
    // The pinned message may be older than the loaded ones. Only for the player's own guild can
    // its data stand in for the message.
    if (!pinned && IsMyGuild()) pinned = PinOfMyGuild();
    _pinnedSlotTop->Setup(pinned, pinned ? FindTranslation(*pinned) : nullptr, MyGuildId());
}

void ChatTab::FinishPull(std::size_t formerCount) {
    const std::size_t count = _messages.size();
    // No new messages: keep the result of the last pull.
    if (!_pullScroll->IsUpdating() && count > 0 && count == formerCount) return;
    // True allows another pull. During a pull, growing from 20 to 40 messages allows the next,
    // while staying at 40 means that there are no older ones. Outside a pull, the conversation
    // must have more than `MIN_MESSAGES_COUNT` messages.
    _pullScroll->UpdateFinished(_pullScroll->IsUpdating() ? formerCount == 0 || formerCount != count
                                                          : count > ChatChannel::MIN_MESSAGES_COUNT);
}

bool ChatTab::LoadOlder() {
    auto* const game = GameServices::Gameplay();
    if (!game || !_channel) return false;
    const auto finish = [this](bool success) {
        // Let the player try again after a failure.
        if (!success) return _pullScroll->UpdateFinished(true);
        // A refresh caused by the arriving messages may already have ended the pull. If not, for
        // example because nothing new came, this refresh lets `FinishPull` end it.
        if (_pullScroll->IsUpdating()) RefreshChat();
    };
    game->guildActions.GetGuildChat(static_cast<std::int32_t>(_messages.size()), _channel.otherGuildId,
                                    _channel.eventId, game->Await(framework::Bind(this, finish)));
    return true;
}

}  // namespace client
