#pragma once

#include <set>

#include "client/chat/ChatList.h"
#include "client/chat/ChatTabButton.h"
#include "client/chat/PinnedChatSlot.h"
#include "client/chat/PullScrollBehaviour.h"

namespace client {

/// A conversation on the chat screen: its messages, and the tab button with the number of unread ones.
///
/// Messages are only marked as read when the player leaves the conversation. Until then, the first new one
/// stays marked in the list.
class ChatTab final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChatTab>& d);

    void Setup(const ChatChannel& channel);
    const ChatChannel& Channel() const { return _channel; }
    bool IsMyGuild() const { return _channel == ChatChannel::OfOwnGuild(); }

    /// Updates the list with all messages that are loaded.
    void RefreshChat();
    void MarkRead() const { _shown.MarkRead(); }
    void UpdateBadge() { _button->ShowUnread(_channel.UnreadCount()); }
    void SetSelected(bool isSelected) { _button->SetSelected(isSelected); }
    void ShowLastMessage() { _list->GlideToEnd(); }
    void CloseAllMenus();
    /// Shows a tip about pinning, once, if the last message is one that the player has sent to all members as
    /// their guild master.
    void AfterLastMessageSeen();
    /// Returns false without sending anything if this tab has no conversation.
    bool SendChatMessage(std::string_view message, std::function<void(bool success)> onFinish,
                         std::function<void()> onLost);

private:
    using Entries = std::vector<game::model::Chat::Entry>;

    void OnEnable() override;
    void OnDisable() override;

    void ScrollToNewMessages();
    void SetupSlot(ChatSlot& slot, int index);
    void RequestMissingName(std::int64_t sender);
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
    /// The conversation whose messages are on the screen. They stay there when it ends.
    ChatChannel _shown;
    bool _isJustOpened = false;
    Entries _messages;
    /// The index of the first message that the player hasn't read; -1 if there is none.
    int _firstNew = -1;
    /// Players for whom the server has answered a profile request. They aren't requested again, even if they
    /// still have no name.
    std::set<std::int64_t> _requestedProfiles;
};

}  // namespace client
