#pragma once

#include "client/chat/ChatChannel.h"
#include "client/chat/ChatSlot.h"

namespace game::model {
struct ChatReadMessagesEventData;
struct ChatTabOpenedEventData;
}  // namespace game::model

namespace client {

/// The latest word from the conversation that the player has opened last, and how much is new in all of them.
/// It stands on other screens and leads to the chat.
class ChatNotification final
    : public engine::Component,
      public framework::IEventListener<game::model::ChatTabOpenedEventData>,
      public framework::Listens<game::model::Chat, game::model::ChatReadMessagesEventData,
                                game::model::TranslatedChat, game::model::PlayersInfo, game::model::Guilds,
                                game::model::BattleLog> {
public:
    /// Numbered as the chat's tabs are.
    enum class ChatTabType : std::int32_t { MyGuildChat = 0, Guild1Chat = 1, Guild2Chat = 2, EventChat = 3 };

    static void Describe(engine::Descriptor<ChatNotification>& d);

    void OnEvent(const game::model::Chat&) override { Refresh(); }
    void OnEvent(const game::model::ChatReadMessagesEventData&) override { UpdateBadge(); }
    void OnEvent(const game::model::ChatTabOpenedEventData& event) override;
    void OnEvent(const game::model::TranslatedChat&) override { Refresh(); }
    void OnEvent(const game::model::PlayersInfo&) override { Refresh(); }
    void OnEvent(const game::model::Guilds&) override { Refresh(); }
    /// With each battle and boss there is another conversation.
    void OnEvent(const game::model::BattleLog&) override { UpdateBadge(); }

    /// The conversation in which the message was written that is shown.
    const ChatChannel& Shown() const { return _shown; }

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    void UpdateBadge();
    game::model::Chat::Entry GetLastMessage();

    /// 1 while there is a message, and 2 as long as the server has told nothing of the chat.
    engine::Ref<framework::MultiSwitch> _anyMessageSwitch;
    engine::Ref<framework::MultiSwitch> _badgeSwitch;
    engine::Ref<framework::TextSetter> _unreadCount;
    engine::Ref<ChatSlot> _slot;

    ChatTabType _openedChat = ChatTabType::MyGuildChat;
    ChatChannel _shown = ChatChannel::OfOwnGuild();
    /// Of the message that is shown.
    std::int64_t _sender = 0;
};

}  // namespace client
