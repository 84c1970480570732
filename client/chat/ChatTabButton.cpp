/*
 * Fills in a conversation's button: `Setup` decides whether it is enabled and whose guild it
 * shows, while `ShowUnread` only touches the badge.
 */
#include "client/chat/ChatTabButton.h"

#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"

namespace client {

void ChatTabButton::Describe(engine::Descriptor<ChatTabButton>& d) {
    using Button = ChatTabButton;
    d.RequiredFields<&Button::_guildBanner, &Button::_guildName, &Button::_buttonEnabler,
                     &Button::_badgeSwitch, &Button::_unreadCount, &Button::_isSelected>();
}

void ChatTabButton::Setup(const ChatChannel& channel) {
    _buttonEnabler->SetState(static_cast<bool>(channel));
    if (!channel.otherGuildId) return;
    // An id of 0 stands for the player's own guild: 0 becomes `MyGuildId()`, while 57 stays 57.
    const std::int64_t guild = *channel.otherGuildId != 0 ? *channel.otherGuildId : MyGuildId();
    _guildBanner->Setup(guild);
    _guildName->SetText(GuildNameOf(guild));
}

void ChatTabButton::ShowUnread(std::int32_t count) {
    _unreadCount->SetText(count);
    // At 0 the text is still updated, but the badge is switched off.
    _badgeSwitch->SetState(count > 0);
}

}  // namespace client
