#pragma once

#include "client/banners/GuildBanner.h"
#include "client/chat/ChatChannel.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// The button that opens one conversation on the chat screen. Shows the number of unread messages.
class ChatTabButton final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChatTabButton>& d);

    /// Hides the button if `channel` is empty.
    void Setup(const ChatChannel& channel);
    void ShowUnread(std::int32_t count);
    void SetSelected(bool isSelected) { _isSelected->SetState(isSelected); }

private:
    /// The banner and the name are only set for conversations with guilds.
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<framework::MultiSwitch> _buttonEnabler;
    engine::Ref<framework::MultiSwitch> _badgeSwitch;
    engine::Ref<framework::TextSetter> _unreadCount;
    engine::Ref<framework::MultiSwitch> _isSelected;
};

}  // namespace client
