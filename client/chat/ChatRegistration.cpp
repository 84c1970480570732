/*
 * Adds the chat's component types, from single messages to whole panels, to the registry that the
 * caller passes in. A new component of the chat has to join this list to be registered here.
 */
#include "client/core/Registration.h"

#include "client/chat/ChatNotification.h"
#include "client/chat/ChatNotificationButton.h"
#include "client/chat/ChatSearchGuildMemberPanel.h"
#include "client/chat/GuildChatPanel.h"
#include "client/chat/MyChatSlot.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterChat(engine::TypeRegistry& types) {
    types.Add<ChatSlot, MyChatSlot, PinnedChatSlot, ChatList, PullScrollBehaviour, ChatTab, ChatTabButton,
              ChatInputField, GuildChatPanel, SearchGuildMemberSlot, SearchGuildMemberSlots,
              ChatSearchGuildMemberPanel, ChatNotification, ChatNotificationButton>();
}

}  // namespace client
