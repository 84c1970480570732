#pragma once

#include <set>

#include "client/chat/ChatList.h"
#include "client/chat/ChatTabButton.h"
#include "client/chat/PinnedChatSlot.h"
#include "client/chat/PullScrollBehaviour.h"

namespace client {

/// One conversation on the chat screen: its messages, and the button that leads to it with the number of
/// those that are new.
///
/// What has been read is remembered when the player leaves the conversation; until then all that was new when
/// it was opened counts as new.
class ChatTab final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChatTab>& d);

    void Setup(const ChatChannel& channel);
    const ChatChannel& Channel() const { return _channel; }
    bool IsMyGuild() const { return _channel == ChatChannel::OfOwnGuild(); }

    /// Reads all messages anew.
    void RefreshChat();
    void MarkRead() const { _shown.MarkRead(); }
    void UpdateBadge() { _button->ShowUnread(_channel.UnreadCount()); }
    void SetSelected(bool isSelected) { _button->SetSelected(isSelected); }
    void ShowLastMessage() { _list->GlideToEnd(); }
    void CloseAllMenus();
    /// Tells a guild master who has just written to all that such messages can be pinned, once.
    void AfterLastMessageSeen();
    /// False where there is nobody to talk to.
    bool SendChatMessage(std::string_view message, std::function<void(bool success)> onFinish,
                         std::function<void()> onLost);

private:
    using Entries = std::vector<game::model::Chat::Entry>;

    void OnEnable() override;
    void OnDisable() override;

    void ScrollToNewMessages();
    void SetupSlot(ChatSlot& slot, int index);
    void LearnName(std::int64_t sender);
    int FirstNew() const;
    void ShowPinned();
    void FinishPull(std::size_t formerCount);
    bool LoadOlder();

    std::int32_t _tabIndex = 0;
    engine::Ref<ChatList> _list;
    engine::Ref<ChatTabButton> _button;
    engine::Ref<framework::MultiSwitch> _emptySwitch;
    engine::Ref<engine::Node> _pinMessageTipPosition;
    engine::Ref<PullScrollBehaviour> _pullScroll;
    engine::Ref<PinnedChatSlot> _pinnedSlotTop;

    ChatChannel _channel;
    /// The one whose messages are on the screen. They stay there when it ends.
    ChatChannel _shown;
    bool _isJustOpened = false;
    Entries _messages;
    /// The place of the first message that is new to the player; -1 for none.
    int _firstNew = -1;
    /// Those about whom the server has answered. Even it may know no name.
    std::set<std::int64_t> _nameless;
};

}  // namespace client
