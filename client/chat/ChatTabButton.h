#pragma once

#include "client/banners/GuildBanner.h"
#include "client/chat/ChatChannel.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Leads to one conversation on the chat screen, and says how much is new there.
class ChatTabButton final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChatTabButton>& d);

    /// Hidden where there is nobody to talk to.
    void Setup(const ChatChannel& channel);
    void ShowUnread(std::int32_t count);
    void SetSelected(bool isSelected) { _isSelected->SetState(isSelected); }

private:
    /// Only of guilds.
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<framework::MultiSwitch> _buttonEnabler;
    engine::Ref<framework::MultiSwitch> _badgeSwitch;
    engine::Ref<framework::TextSetter> _unreadCount;
    engine::Ref<framework::MultiSwitch> _isSelected;
};

}  // namespace client
