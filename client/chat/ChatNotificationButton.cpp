#include "client/chat/ChatNotificationButton.h"

#include "client/core/LinkOpener.h"
#include "client/core/PanelsManager.h"
#include "engine/canvas/Label.h"

namespace client {

void ChatNotificationButton::Describe(engine::Descriptor<ChatNotificationButton>& d) {
    d.RequiredFields<&ChatNotificationButton::_text>();
}

void ChatNotificationButton::OnPointerClick(engine::PointerEvent& event) {
    if (GameServices::IsAnyTutorialActive() || LinkOpener::OpenLinkAt(*_text, event.position)) return;
    PanelsManager::Show(PanelType::GuildChat);
}

}  // namespace client
