#pragma once

#include "client/chat/ChatInputField.h"
#include "client/chat/ChatTab.h"
#include "client/core/GamePanel.h"
#include "client/core/WaitingSign.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// Where players talk: with their guild, with the guilds that they fight, and with all who hunt a boss.
class GuildChatPanel final
    : public GamePanel,
      public framework::Listens<game::model::Chat, game::model::Guilds, game::model::TranslatedChat,
                                game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<GuildChatPanel>& d);

    PanelType Type() const override { return PanelType::GuildChat; }
    void RequestRefreshedData() override;

    void ShowChatTab(int tab);
    /// Also for the next opening. The own guild's, if that one has ended. What the player was writing in
    /// another one waits there.
    void ShowConversation(const ChatChannel& channel);
    void SendChatMessage();
    /// To all members, as far as the player may do so. Asks first, and lets the player write what is missing.
    void SendGuildMasterMessage();
    void OpenPasteMenu();
    void PasteFromClipboard();

    void OnEvent(const game::model::Chat&) override { RefreshChat(); }
    void OnEvent(const game::model::Guilds&) override { RefreshChat(); }
    void OnEvent(const game::model::TranslatedChat&) override { RefreshChat(); }
    /// Enemies' names come with their profiles.
    void OnEvent(const game::model::PlayersInfo&) override { RefreshChat(); }

private:
    struct Message {
        ChatChannel channel;
        std::string text;
        /// When the last one before it was written, in nanoseconds.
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

    /// What stands in the field, after this.
    void Send(std::string prefix);
    bool SendMessage(const std::string& prefix, const std::string& text);
    void BringBackDraft();
    /// What nobody has got in the open conversation goes back into the field.
    void BringBackLost();
    /// Before what the player is writing there.
    void PutBack(std::string text);
    void ShowCooldown();
    void SetupGmMessageButton();
    /// 0 when the next message to all can be sent at once.
    static std::int64_t CooldownEnd();

    void OnValueChanged(const std::string& text);
    void CloseAllMenus();

    using SwitchRef = engine::Ref<framework::MultiSwitch>;

    engine::Ref<ChatInputField> _inputField;
    /// Ends above the keyboard.
    engine::Ref<engine::Node> _chatContainer;
    SwitchRef _pasteMenuSwitch;
    /// Goes when the player touches anything else.
    engine::Ref<engine::Node> _pasteButton;
    SwitchRef _chatGroupSwitch;
    SwitchRef _gmMessageButtonSwitch;
    SwitchRef _gmMessageButtonCooldownSwitch;
    SwitchRef _gmMessageCooldownInfoSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _cooldownTimer;
    /// The own guild's, those with two enemies and that with a boss' hunters.
    std::vector<engine::Ref<ChatTab>> _tabs;
    std::vector<engine::Ref<engine::Node>> _gmTipsPositions;
    engine::Ref<WaitingSign> _waiting;

    int _currentTab = 0;
    /// It keeps its tab until the player leaves it, however battles and bosses come and go: what the player
    /// reads stays, and a draft goes to nobody else. Once it has ended, its tab sends nothing.
    ChatChannel _openChannel;
    bool _fullyOpened = false;
    /// Before the last change.
    std::string _currentValue;
    /// What was being written when another conversation came up. Each waits until its own is open.
    std::vector<Draft> _drafts;
    /// Messages that were refused, or whose answers got lost. They wait likewise.
    std::vector<Message> _lost;
    /// The player and the guild for whom these and the text in the field were written.
    std::pair<std::int64_t, std::int64_t> _writer;
    float _containerBottom = 0;
    int _messageLength = 0;
    engine::RoutineHandle _updateGmMessageButtonCoroutine;
    engine::RoutineHandle _cooldownInfoCoroutine;
};

}  // namespace client
