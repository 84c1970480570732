#pragma once

#include "client/chat/SearchGuildMemberSlot.h"
#include "client/core/GamePanel.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/OphrinInputField.h"
#include "framework/ui/ScrolledSlots.h"

namespace client {

struct ChatSearchGuildMemberConfig {
    /// The name of the chosen member is appended to this field's text.
    engine::Ref<framework::OphrinInputField> inputField;
};

/// Lists the members of the player's guild, so that the player can mention one in the chat.
class ChatSearchGuildMemberPanel final : public PanelWith<ChatSearchGuildMemberConfig> {
public:
    static void Describe(engine::Descriptor<ChatSearchGuildMemberPanel>& d);

    PanelType Type() const override { return PanelType::ChatSearchGuildMember; }

    void OnGuildMemberSelected(std::int64_t memberId);
    void RequestRefreshedData() override { Refresh(); }

private:
    void Setup(const ChatSearchGuildMemberConfig& config) override;
    void Refresh();

    engine::Ref<framework::ScrolledSlots> _slots;
    engine::Ref<framework::OphrinInputField> _searchInputField;
    engine::Ref<framework::MultiSwitch> _nobodySwitch;
    engine::Ref<framework::OphrinInputField> _inputField;
};

}  // namespace client
