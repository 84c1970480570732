#pragma once

#include "client/chat/ChatInputField.h"
#include "client/chat/ChatTab.h"
#include "client/core/GamePanel.h"
#include "client/core/WaitingSign.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// The chat screen, where players talk with their guild, with the guilds that they fight and, during boss
/// events, with all players.
class GuildChatPanel final
    : public GamePanel,
      public framework::Listens<game::model::Chat, game::model::Guilds, game::model::TranslatedChat,
                                game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<GuildChatPanel>& d);

    PanelType Type() const override { return PanelType::GuildChat; }
    void RequestRefreshedData() override;

    void ShowChatTab(int tab);
    /// Opens this conversation, or the guild's own chat if it has ended. Can be called before the panel is
    /// shown. An unsent text stays with the conversation that it was written for.
    void ShowConversation(const ChatChannel& channel);
    void SendChatMessage();
    /// Sends the field's text to all guild members, if the player may do so and confirms it. If the field is
    /// empty, puts the cursor there instead.
    void SendGuildMasterMessage();
    void OpenPasteMenu();
    void PasteFromClipboard();

    void OnEvent(const game::model::Chat&) override { RefreshChat(); }
    void OnEvent(const game::model::Guilds&) override { RefreshChat(); }
    void OnEvent(const game::model::TranslatedChat&) override { RefreshChat(); }
    /// Updates the names of senders, which may arrive with their profiles.
    void OnEvent(const game::model::PlayersInfo&) override { RefreshChat(); }

private:
    struct Message {
        ChatChannel channel;
        std::string text;
        /// Timestamp of the last message in the channel before this one was sent, in nanoseconds;
        /// `UINT64_MAX` if the server has refused this one.
        std::uint64_t since = 0;
    };
    using Draft = std::pair<ChatChannel, std::string>;

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    engine::Tween GenerateShowTween() override;
    engine::Tween GenerateHideTween() override;

    void OnOpenAnimationEnded();
    void ReturnToOpenChannel();
    void SetupTabs();
    void RefreshChat();
    ChatTab& CurrentTab() const { return *_tabs[static_cast<std::size_t>(_currentTab)]; }

    /// Sends the text in the input field, with `prefix` in front of it.
    void Send(std::string prefix);
    bool SendMessage(const std::string& prefix, const std::string& text);
    void RestoreDraft();
    /// Puts undelivered messages of the open conversation back into the input field.
    void RestoreUndelivered();
    /// Inserts `text` into the input field, in front of what the player is writing.
    void InsertBeforeText(std::string text);
    void ShowCooldown();
    void SetupGmMessageButton();
    /// Returns when the next message to all members can be sent, or 0 if this is possible now.
    static std::int64_t CooldownEnd();

    void OnValueChanged(const std::string& text);
    void CloseAllMenus();

    using SwitchRef = engine::Ref<framework::MultiSwitch>;

    engine::Ref<ChatInputField> _inputField;
    /// Its lower edge stays above the on-screen keyboard.
    engine::Ref<engine::Node> _chatContainer;
    SwitchRef _pasteMenuSwitch;
    /// Disappears when the player touches anything else.
    engine::Ref<engine::Node> _pasteButton;
    SwitchRef _chatGroupSwitch;
    SwitchRef _gmMessageButtonSwitch;
    SwitchRef _gmMessageButtonCooldownSwitch;
    SwitchRef _gmMessageCooldownInfoSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _cooldownTimer;
    /// In this order: the player's guild, two enemy guilds, and the boss event.
    std::vector<engine::Ref<ChatTab>> _tabs;
    std::vector<engine::Ref<engine::Node>> _gmTipsPositions;
    engine::Ref<WaitingSign> _waiting;

    int _currentTab = 0;
    /// The conversation that is open. It keeps its tab until the player leaves it, even if battles and bosses
    /// begin or end meanwhile. So the player can read on, and a draft isn't sent to anybody else. Once the
    /// conversation has ended, its tab sends nothing.
    ChatChannel _openChannel;
    bool _fullyOpened = false;
    /// The text that `OnValueChanged` received last, to compare the next one with.
    std::string _currentValue;
    /// Texts that the player was writing when `ShowConversation` opened another conversation. Each is put
    /// back when its own conversation is opened and the field is empty.
    std::vector<Draft> _drafts;
    /// Messages that were refused or may not have arrived. Once their conversation is open, those that
    /// haven't arrived are put back into the field.
    std::vector<Message> _undelivered;
    /// The player and guild that the drafts, the undelivered messages and the field's text belong to.
    std::pair<std::int64_t, std::int64_t> _writer;
    float _containerBottom = 0;
    /// Whether the player is writing on the on-screen keyboard.
    bool _isTyping = false;
    int _messageLength = 0;
    engine::RoutineHandle _updateGmMessageButtonCoroutine;
    engine::RoutineHandle _cooldownInfoCoroutine;
};

}  // namespace client
