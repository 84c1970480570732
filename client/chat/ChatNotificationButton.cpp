#include "client/chat/ChatNotificationButton.h"

#include "client/chat/ChatNotification.h"
#include "client/chat/GuildChatPanel.h"
#include "client/core/LinkOpener.h"
#include "client/core/PanelsManager.h"
#include "engine/canvas/Label.h"

namespace client {

void ChatNotificationButton::Describe(engine::Descriptor<ChatNotificationButton>& d) {
    d.RequiredFields<&ChatNotificationButton::_text>();
}

void ChatNotificationButton::OnPointerClick(engine::PointerEvent& event) {
    if (GameServices::IsAnyTutorialActive() || LinkOpener::OpenLinkAt(*_text, event.position)) return;
    // Choose the conversation of the displayed message. Otherwise the chat would open the one that was open
    // last.
    const auto* const notification = Owner().Get<ChatNotification>();
    auto* const manager = GameServices::GetService<PanelsManager>();
    auto* const chat =
        manager ? dynamic_cast<GuildChatPanel*>(manager->FindCurrentPanel(PanelType::GuildChat)) : nullptr;
    if (chat && notification) chat->ShowConversation(notification->Shown());
    PanelsManager::Show(PanelType::GuildChat);
}

}  // namespace client
