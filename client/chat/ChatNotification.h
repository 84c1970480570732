#pragma once

#include "client/chat/ChatChannel.h"
#include "client/chat/ChatSlot.h"

namespace game::model {
struct ChatReadMessagesEventData;
struct ChatTabOpenedEventData;
}  // namespace game::model

namespace client {

/// The preview of the chat on the home screen: the latest message of one conversation, and the number of
/// unread messages in all of them. The message is from the guild's chat or, if the server's settings allow
/// it, from the tab that the player opened last. If that tab temporarily holds another conversation, the
/// message is from its usual one.
class ChatNotification final
    : public engine::Component,
      public framework::IEventListener<game::model::ChatTabOpenedEventData>,
      public framework::Listens<game::model::Chat, game::model::ChatReadMessagesEventData,
                                game::model::TranslatedChat, game::model::PlayersInfo, game::model::Guilds,
                                game::model::BattleLog> {
public:
    /// The values are the indexes of the chat's tabs.
    enum class ChatTabType : std::int32_t { MyGuildChat = 0, Guild1Chat = 1, Guild2Chat = 2, EventChat = 3 };

    static void Describe(engine::Descriptor<ChatNotification>& d);

    void OnEvent(const game::model::Chat&) override { Refresh(); }
    void OnEvent(const game::model::ChatReadMessagesEventData&) override { UpdateBadge(); }
    void OnEvent(const game::model::ChatTabOpenedEventData& event) override;
    void OnEvent(const game::model::TranslatedChat&) override { Refresh(); }
    void OnEvent(const game::model::PlayersInfo&) override { Refresh(); }
    void OnEvent(const game::model::Guilds&) override { Refresh(); }
    /// Updates the number of unread messages, because battles and boss events determine which conversations
    /// exist.
    void OnEvent(const game::model::BattleLog&) override { UpdateBadge(); }

    /// The conversation to which the displayed message belongs.
    const ChatChannel& Shown() const { return _shown; }

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    void UpdateBadge();
    game::model::Chat::Entry GetLastMessage();

    /// 0 if there is no message, 1 if there is one, 2 until the server has sent the chat.
    engine::Ref<framework::MultiSwitch> _anyMessageSwitch;
    engine::Ref<framework::MultiSwitch> _badgeSwitch;
    engine::Ref<framework::TextSetter> _unreadCount;
    engine::Ref<ChatSlot> _slot;

    ChatTabType _openedChat = ChatTabType::MyGuildChat;
    ChatChannel _shown = ChatChannel::OfOwnGuild();
    /// The player who wrote the displayed message; 0 if there is none.
    std::int64_t _sender = 0;
};

}  // namespace client
