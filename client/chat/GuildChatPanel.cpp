#include "client/chat/GuildChatPanel.h"

#include "client/chat/ChatSearchGuildMemberPanel.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/members/GuildMasterTips.h"
#include "client/notices/ConfirmPanel.h"
#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"
#include "engine/render/text/TextCharacters.h"
#include "framework/core/Bind.h"
#include "framework/core/StringExtensions.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {
namespace {

/// How long the chat with an enemy guild stays open after the battle.
constexpr std::int64_t AFTER_BATTLE_SECONDS = 3600;
constexpr float COOLDOWN_INFO_SECONDS = 3;
/// The prefix with which a message goes to all members.
constexpr const char* TO_ALL = "/all ";

bool IsChatLoaded() {
    const auto* const chat = GameServices::Data(&game::model::Root::chat);
    return chat && chat->IsLoaded();
}

bool MayWriteToAll() {
    return AmIGuildMaster() || AmIDeputy();
}

/// Returns as much of the text as fits into one message, cut between words if possible. `length` is in
/// characters.
std::string_view FirstMessage(std::string_view text, int length) {
    const std::vector<std::size_t> offsets = engine::CharacterOffsets(text);
    if (std::cmp_less_equal(offsets.size(), length + 1)) return text;
    const std::size_t end = offsets[static_cast<std::size_t>(length)];
    const std::size_t blank = text.rfind(' ', end);
    return text.substr(0, blank == 0 || blank == std::string_view::npos ? end : blank);
}

}  // namespace

void GuildChatPanel::Describe(engine::Descriptor<GuildChatPanel>& d) {
    using Panel = GuildChatPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_inputField, &Panel::_chatContainer, &Panel::_pasteMenuSwitch,
                     &Panel::_pasteButton, &Panel::_chatGroupSwitch, &Panel::_gmMessageButtonSwitch,
                     &Panel::_gmMessageButtonCooldownSwitch, &Panel::_gmMessageCooldownInfoSwitch,
                     &Panel::_cooldownTimer, &Panel::_tabs, &Panel::_waiting>();
    d.Fields<&Panel::_gmTipsPositions>();
    d.Methods<&Panel::ShowChatTab, &Panel::SendChatMessage, &Panel::SendGuildMasterMessage,
              &Panel::OpenPasteMenu, &Panel::PasteFromClipboard, &Panel::CloseAllMenus>();
}

void GuildChatPanel::RequestRefreshedData() {
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.GetGuildChat(
            _waiting->Until(framework::Bind<&GuildChatPanel::RestoreUndelivered>(this), IsChatLoaded()));
}

void GuildChatPanel::ShowChatTab(int tab) {
    if (tab < 0 || tab >= std::ssize(_tabs)) return;
    CloseAllMenus();
    CurrentTab().SetSelected(false);
    _currentTab = tab;
    _openChannel = CurrentTab().Channel();
    CurrentTab().SetSelected(true);
    _chatGroupSwitch->SetState(tab);
    SetupTabs();
    SetupGmMessageButton();
    RestoreDraft();
    // The loaded chat shows which messages the server has received. If it hasn't loaded yet,
    // `RequestRefreshedData` restores the undelivered ones afterwards.
    if (IsChatLoaded()) RestoreUndelivered();
}

void GuildChatPanel::ShowConversation(const ChatChannel& channel) {
    if (_openChannel && channel != _openChannel && !_inputField->Text().empty()) {
        _drafts.emplace_back(_openChannel, _inputField->Text());
        _inputField->SetText("");
    }
    _openChannel = channel;
    ReturnToOpenChannel();
}

void GuildChatPanel::SendChatMessage() {
    Send("");
}

void GuildChatPanel::SendGuildMasterMessage() {
    if (CooldownEnd() > 0) return ShowCooldown();
    if (!CurrentTab().IsMyGuild() || !MayWriteToAll()) return;
    if (_inputField->Text().empty()) return;
    const auto onConfirm = [this](bool isSure) {
        if (isSure) Send(TO_ALL);
    };
    ConfirmPanel::Show(
        {.translationTag = "T_GUILD_MESSAGE_WARNING", .onConfirm = framework::Bind(this, onConfirm)});
}

void GuildChatPanel::OpenPasteMenu() {
    CloseAllMenus();
    _pasteMenuSwitch->SetState(true);
}

void GuildChatPanel::PasteFromClipboard() {
    _pasteMenuSwitch->SetState(false);
    _inputField->SetCaretPosition(INT32_MAX);
    _inputField->Insert(GetEngine().Get<engine::Display>().ClipboardText());
}

void GuildChatPanel::Awake() {
    _containerBottom = _chatContainer->OffsetMin().y;
    _messageLength = _inputField->CharacterLimit();
    _inputField->ValueChanged().Subscribe(this, [this](const std::string& text) { OnValueChanged(text); });
    _inputField->Submitted().Subscribe(this, [this](const std::string&) { SendChatMessage(); });
}

void GuildChatPanel::OnEnable() {
    Listen(this);
    _fullyOpened = false;
    const std::pair writer(MyId(), MyGuildId());
    if (std::exchange(_writer, writer) != writer) {
        _inputField->SetText("");
        _drafts.clear();
        _undelivered.clear();
    }
    ReturnToOpenChannel();
    RefreshChat();
    // The chat is requested at login, but that request may have failed or still be pending.
    if (!IsChatLoaded()) RequestRefreshedData();
}

void GuildChatPanel::OnDisable() {
    StopListening(this);
    _waiting->Stop();
    _fullyOpened = false;
    CloseAllMenus();
    StopRoutine(_updateGmMessageButtonCoroutine);
    StopRoutine(_cooldownInfoCoroutine);
}

void GuildChatPanel::LateUpdate() {
    const auto& touch = GetEngine().Get<engine::EventSystem>();
    if (touch.WentDown(engine::PointerButton::Left) &&
        !engine::View::Main().Contains(*_pasteButton, touch.PointerPosition()))
        _pasteMenuSwitch->SetState(false);

    const float screenBottom = _chatContainer->Parent()->WorldBounds().Min().y;
    const float bottom = std::max(_containerBottom, _inputField->KeyboardTop() - screenBottom);
    _chatContainer->SetOffsetMin({_chatContainer->OffsetMin().x, bottom});

    // Show the newest message when the keyboard opens. After that, the player can scroll while typing. The
    // search for a member closes the keyboard only for a while, so it doesn't end the typing.
    if (_inputField->IsEditing()) {
        if (bottom > _containerBottom && !std::exchange(_isTyping, true)) CurrentTab().ShowLastMessage();
    } else if (_isTyping && !PanelsManager::IsCovered(Type())) {
        _isTyping = false;
    }
}

engine::Tween GuildChatPanel::GenerateShowTween() {
    engine::Tween tween = GamePanel::GenerateShowTween();
    tween.OnKill(this, [this] { OnOpenAnimationEnded(); });
    return tween;
}

engine::Tween GuildChatPanel::GenerateHideTween() {
    // Mark the messages as read now. Otherwise the screen that fades in would show them as unread.
    CurrentTab().MarkRead();
    return GamePanel::GenerateHideTween();
}

void GuildChatPanel::OnOpenAnimationEnded() {
    _fullyOpened = true;
    auto* const data = GameServices::LocalData();
    if (!data || !CurrentTab().IsMyGuild() || !MayWriteToAll()) return;
    GuildMasterTips::Offer(PanelType::GuildMasterChatTips, _gmTipsPositions, data->seenGuildMasterChatTips);
}

/// Opens the tab that now has the conversation `_openChannel`, or the guild's own chat if the conversation
/// has ended.
void GuildChatPanel::ReturnToOpenChannel() {
    const ChatChannel last = std::exchange(_openChannel, {});
    SetupTabs();
    const auto tab = std::ranges::find(_tabs, last, [](const auto& one) { return one->Channel(); });
    ShowChatTab(last && tab != _tabs.end() ? static_cast<int>(tab - _tabs.begin()) : 0);
}

void GuildChatPanel::SetupTabs() {
    auto channels = ChatChannel::OfTabs(GameServices::GetCurrentTimestamp() - AFTER_BATTLE_SECONDS);
    ChatChannel& current = channels.at(static_cast<std::size_t>(_currentTab));
    if (const auto open = std::ranges::find(channels, _openChannel); _openChannel && open != channels.end()) {
        std::swap(*open, current);
    } else if (_openChannel) {
        // The first enemy tab still shows the ended conversation, so the new first enemy gets the second tab.
        if (_currentTab == 1) channels[2] = current;
        current = {};
    }
    for (std::size_t i = 0; i < _tabs.size(); ++i) _tabs[i]->Setup(channels.at(i));
}

void GuildChatPanel::RefreshChat() {
    // The chat may arrive in response to the login's request, before the response to this panel's own.
    if (IsChatLoaded()) _waiting->Hide();
    SetupTabs();
    CurrentTab().RefreshChat();
    SetupGmMessageButton();
    auto* const runner = GameServices::CoroutineRunner();
    if (_fullyOpened && runner)
        runner->ScheduleWithFrames(1, framework::Bind<&ChatTab::AfterLastMessageSeen>(&CurrentTab()));
}

void GuildChatPanel::Send(std::string prefix) {
    const std::string text = _inputField->Text();
    if (text.empty()) return;
    // Texts that were put back into the field may need several messages. Only the first one gets the prefix,
    // because the next message to all members would have to wait.
    for (std::string_view rest = text; !rest.empty();) {
        const std::string_view message = FirstMessage(rest, _messageLength);
        if (!SendMessage(std::exchange(prefix, ""), std::string(message))) return;
        rest = framework::StringExtensions::Trim(rest.substr(message.size()));
    }
    _inputField->SetText("");
    CurrentTab().ShowLastMessage();
}

bool GuildChatPanel::SendMessage(const std::string& prefix, const std::string& text) {
    const ChatChannel channel = CurrentTab().Channel();
    const auto last = channel.LastMessage();
    const Message message{channel, text, last ? last->TimestampNano() : 0};
    const auto onFinish = [this, message](bool success) {
        if (success) return;
        _undelivered.push_back(message);
        // The server has refused the message, so a message with the same text in the chat must be another
        // one.
        _undelivered.back().since = UINT64_MAX;
        RestoreUndelivered();
    };
    // The server may have received the message all the same. This is checked once the chat has been loaded
    // again.
    const auto onLost = [this, message] { _undelivered.push_back(message); };
    return CurrentTab().SendChatMessage(prefix + text, framework::Bind(this, onFinish),
                                        framework::Bind(this, onLost));
}

void GuildChatPanel::RestoreDraft() {
    const auto draft = std::ranges::find(_drafts, _openChannel, &Draft::first);
    if (draft == _drafts.end() || !_inputField->Text().empty()) return;
    InsertBeforeText(draft->second);
    _drafts.erase(draft);
}

void GuildChatPanel::RestoreUndelivered() {
    if (!IsActiveAndEnabled()) return;
    std::string text;
    const auto take = [&](const Message& message) {
        if (message.channel != _openChannel) return false;
        if (!message.channel.HasMyMessage(message.text, message.since))
            text += (text.empty() ? "" : " ") + message.text;
        return true;
    };
    std::erase_if(_undelivered, take);
    if (!text.empty()) InsertBeforeText(std::move(text));
}

void GuildChatPanel::InsertBeforeText(std::string text) {
    const std::string written = _inputField->Text();
    if (!written.empty()) text += ' ';
    // Raise the limit: together, the texts may be longer than one message, and the player must still be able
    // to add something.
    _inputField->SetCharacterLimit(_inputField->CharacterLimit() + engine::CountCharacters(text));
    _inputField->SetTextWithoutNotify(text + written);
    _inputField->SetCaretPosition(INT32_MAX);
}

void GuildChatPanel::ShowCooldown() {
    _cooldownTimer->SetTimer(GameServices::GetCurrentTimestamp, CooldownEnd(), {});
    _gmMessageCooldownInfoSwitch->SetState(true);
    StopRoutine(_cooldownInfoCoroutine);
    const auto hide = [this] { _gmMessageCooldownInfoSwitch->SetState(false); };
    if (auto* const runner = GameServices::CoroutineRunner())
        _cooldownInfoCoroutine =
            runner->ScheduleWithSeconds(framework::Bind(this, hide), COOLDOWN_INFO_SECONDS);
}

void GuildChatPanel::SetupGmMessageButton() {
    _gmMessageButtonSwitch->SetState(CurrentTab().IsMyGuild() && MayWriteToAll());
    const std::int64_t end = CooldownEnd();
    _gmMessageButtonCooldownSwitch->SetState(end > 0);
    StopRoutine(_updateGmMessageButtonCoroutine);
    if (end > 0 && Owner().IsActive())
        _updateGmMessageButtonCoroutine =
            GameServices::CallAt(end + 1, framework::Bind<&GuildChatPanel::SetupGmMessageButton>(this));
}

std::int64_t GuildChatPanel::CooldownEnd() {
    const auto guild = FindGuild(MyGuildId());
    const std::int64_t end = guild ? ValueOf(guild->gmMessageCooldownTs) : 0;
    return end >= GameServices::GetCurrentTimestamp() ? end : 0;
}

void GuildChatPanel::OnValueChanged(const std::string& text) {
    if (text.empty()) _inputField->SetCharacterLimit(_messageLength);
    const std::string former = std::exchange(_currentValue, text);
    const bool isLonger = text.size() > former.size() && text.starts_with(former);
    if (!isLonger || !text.ends_with('@') || former.ends_with('@')) return;
    _inputField->DeactivateInputField();
    PanelsManager::Show(PanelType::ChatSearchGuildMember,
                        ChatSearchGuildMemberConfig{.inputField = _inputField.Get()});
}

void GuildChatPanel::CloseAllMenus() {
    _gmMessageCooldownInfoSwitch->SetState(false);
    _pasteMenuSwitch->SetState(false);
    CurrentTab().CloseAllMenus();
}

}  // namespace client
