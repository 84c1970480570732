/*
 * Fills one message slot from a chat entry and handles taps on it. `Setup` updates the texts at
 * each call, but type, avatar, time and menu only when the entry is another message. `SetPlace`
 * then adds what depends on the previous message, such as the day's heading. A tap first looks for
 * a link and otherwise toggles the copy menu, while `GoTo` leads to a shared battle line, loading
 * the battle first if necessary.
 */
#include "client/chat/ChatSlot.h"

#include "client/core/BattleLookup.h"
#include "client/core/BattlePanelConfig.h"
#include "client/core/LinkOpener.h"
#include "client/core/Localization.h"
#include "client/core/MessageFormatter.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "framework/core/Bind.h"
#include "framework/core/RomanNumerals.h"
#include "game/actions/Gameplay.h"

namespace client {

using game::model::ChatMessageType;

namespace {

// A message without text counts as empty.
std::string TextOf(const framework::Leaf<framework::Text>& message) {
    return Localization::ReplaceServerTags(ValueOf(message).value_or(""));
}

}  // namespace

void ChatSlot::Describe(engine::Descriptor<ChatSlot>& d) {
    using Slot = ChatSlot;
    d.RequiredFields<&Slot::_message, &Slot::_sender>();
    // These parts may be absent from a slot. The code checks each for null before use, directly or
    // through `SetState`, and new uses must do the same.
    d.Fields<&Slot::_messageTypeSwitch, &Slot::_time, &Slot::_avatar, &Slot::_critInfo,
             &Slot::_critGuildBanner, &Slot::_shields, &Slot::_lineInfo, &Slot::_lineGuildBanner,
             &Slot::_copyMenuSwitch, &Slot::_translatedMessage, &Slot::_isTranslatedSwitch,
             &Slot::_senderSwitch, &Slot::_day, &Slot::_hasDay, &Slot::_isFirstNew>();
    d.Methods<&Slot::GoTo, &Slot::CopyMessageToClipboard, &Slot::OpenCopyMenu, &Slot::HideMenus,
              &Slot::Translate>();
}

void ChatSlot::Setup(EntryPtr entry, TranslatedPtr translatedEntry, std::int64_t myGuildId,
                     std::function<void()> beforeOpenMenu) {
    const auto time = [](const EntryPtr& one) { return one ? one->TimestampNano() : 0; };
    const bool isAnother = time(entry) != time(_entry);
    // Must be read before `_entry` is replaced, because `SenderId` reads the current entry.
    const std::int64_t former = SenderId();
    _entry = std::move(entry);
    _translatedEntry = std::move(translatedEntry);
    _beforeOpenMenu = std::move(beforeOpenMenu);

    const std::string name = FindPerson(SenderId()).name;
    // Keep the displayed name if the sender's name is no longer known, which can happen when they leave the
    // guild.
    if (!name.empty() || SenderId() != former) _sender->SetText(MessageFormatter::FormatName(name));
    _message->SetText(MessageFormatter::FormatMessage(Text(), myGuildId));
    // Without a translation the label is emptied, as a reused slot may still hold the translation
    // of another message.
    if (_translatedMessage)
        _translatedMessage->SetText(
            IsTranslated() ? MessageFormatter::FormatMessage(TextOf(_translatedEntry->message), myGuildId)
                           : "");
    SetState(_isTranslatedSwitch, IsTranslated());
    // A refresh of the same message ends here, so a menu that the player has opened stays open
    // when, for example, a translation arrives.
    if (!isAnother) return;

    _timestamp = _entry ? _entry->TimestampSeconds() : 0;
    HideMenus();
    ShowType();
    ShowSender();
    if (_avatar) _avatar->Setup(SenderId(), {.levelUpdates = true, .countryFlag = true, .online = true});
    UpdateTime();
}

void ChatSlot::SetPlace(const Place& place) {
    if (_day) _day->SetText(place.day);
    SetState(_hasDay, !place.day.empty());
    SetState(_isFirstNew, place.isFirstNew);
    // Stored because `Setup` also calls `ShowSender`, which combines this value with the message's
    // type and sender.
    _continuesPrevious = place.continuesPrevious;
    ShowSender();
}

void ChatSlot::GoTo() {
    const ChatMessageType type = Type();
    // `Type` returns `Normal` if there is no entry, so past this line `_entry` isn't null.
    if (type != ChatMessageType::LineInfo && type != ChatMessageType::CritInfo) return;
    const auto info = _entry->GetShareInfoMessage();
    // Captures `info` by value, because the slot may show another message by the time the battle
    // has loaded. The battle is looked up again since loading can fail, and nothing opens if the
    // slot has been disabled meanwhile.
    const auto enter = [this, info] {
        if (IsActiveAndEnabled() && FindBattle(info.battleId))
            PanelsManager::Show(PanelType::Battle,
                                BattlePanelConfig{.battleId = info.battleId, .line = info.lineIndex});
    };
    auto* const game = GameServices::Gameplay();
    if (FindBattle(info.battleId) || !game) return enter();
    // The game must load the battle first. If the battle no longer exists, the server's error message appears
    // as an alert.
    game->battleActions.GetBattle(info.battleId, false, framework::Bind(this, [enter](bool) { enter(); }));
}

void ChatSlot::CopyMessageToClipboard() {
    // `Text` has the server's tags replaced but lacks the formatting that `Setup` applies for
    // display.
    GetEngine().Get<engine::Display>().SetClipboardText(Text());
    HideMenus();
}

void ChatSlot::OpenCopyMenu() {
    if (!_entry || Type() != ChatMessageType::Normal) return;
    // Must come before the switch is set: `ChatTab` passes a function that closes the menus of all
    // slots, including this one.
    if (_beforeOpenMenu) _beforeOpenMenu();
    // Draw the menu in front of the neighbouring messages.
    Owner().SetAsLastSibling();
    SetState(_copyMenuSwitch, 1);
}

void ChatSlot::HideMenus() {
    SetState(_copyMenuSwitch, 0);
}

void ChatSlot::Translate() {
    auto* const game = GameServices::Gameplay();
    if (!game || !_entry) return;
    // No callback is passed. The translation appears when `Setup` is next called with a
    // `translatedEntry`.
    game->guildActions.TranslateGuildChat(_entry->TimestampNano(), ValueOf(_entry->guild2Id),
                                          ValueOf(_entry->eventId));
    HideMenus();
}

void ChatSlot::OnPointerClick(engine::PointerEvent& event) {
    // Skips a label that is hidden, so that its links can't be hit.
    for (const auto& label : {_message, _translatedMessage})
        if (label && label->IsActiveAndEnabled() && LinkOpener::OpenLinkAt(*label, event.position)) return;
    if (!_copyMenuSwitch) return;
    if (_copyMenuSwitch->State() == 1)
        HideMenus();
    else
        OpenCopyMenu();
}

void ChatSlot::OnEnable() {
    _newSince = GetEngine().GetClock().RealTime();
}

ChatMessageType ChatSlot::Type() const {
    return _entry ? ValueOf(_entry->type) : ChatMessageType::Normal;
}

std::int64_t ChatSlot::SenderId() const {
    return _entry ? ValueOf(_entry->senderId) : 0;
}

std::string ChatSlot::Text() const {
    return _entry ? TextOf(_entry->message) : "";
}

void ChatSlot::ShowType() {
    // The values are the states of `_messageTypeSwitch`, from 0 for `Others` to 6 for `Deputy`.
    // Changing their order would select other looks.
    enum Look { Others, Own, Special, Line, Crit, Master, Deputy };
    const bool isOwn = _entry && SenderId() == MyId();
    switch (Type()) {
        case ChatMessageType::Special:
            return SetState(_messageTypeSwitch, Special);
        case ChatMessageType::GmAll:
            return SetState(_messageTypeSwitch, Master);
        case ChatMessageType::DeputyAll:
            return SetState(_messageTypeSwitch, Deputy);
        case ChatMessageType::LineInfo:
            ShowLineInfo();
            return SetState(_messageTypeSwitch, Line);
        case ChatMessageType::CritInfo:
            ShowCritInfo();
            return SetState(_messageTypeSwitch, Crit);
        case ChatMessageType::Normal:
            return SetState(_messageTypeSwitch, isOwn ? Own : Others);
    }
    // Reached if the type has none of the values above. Such a message looks like one from another
    // player.
    SetState(_messageTypeSwitch, Others);
}

void ChatSlot::ShowLineInfo() {
    const auto info = _entry->GetLineShareInfoMessage();
    const auto line = static_cast<std::uint32_t>(std::clamp(info.lineIndex, 0, 99)) + 1;
    if (_lineGuildBanner) _lineGuildBanner->Setup(info.otherGuildId);
    if (_lineInfo) _lineInfo->SetText(framework::RomanNumerals::ToRoman(line));
}

void ChatSlot::ShowCritInfo() {
    const auto info = _entry->GetCritShareInfoMessage();
    if (_critGuildBanner) _critGuildBanner->Setup(info.otherGuildId);
    if (_critInfo) _critInfo->SetText(MessageFormatter::FormatName(info.sharedName.value_or("")));
    // With a count of 3, the shields 0, 1 and 2 are on and the rest off. A count above the number
    // of shields turns all of them on.
    for (std::size_t i = 0; i < _shields.size(); ++i)
        SetState(_shields[i], static_cast<std::int64_t>(i) < info.shieldsCount);
}

void ChatSlot::ShowSender() {
    // The player's own messages hide the sender only if they are of the normal type. An
    // announcement to the guild shows its sender even to its author.
    const bool isOwn = Type() == ChatMessageType::Normal && SenderId() == MyId();
    SetState(_senderSwitch, !isOwn && !_continuesPrevious);
}

void ChatSlot::UpdateTime() {
    if (_time && _timestamp > 0) _time->Setup(_timestamp);
}

}  // namespace client
