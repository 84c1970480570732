#pragma once

#include "client/chat/SearchGuildMemberSlot.h"
#include "client/core/GamePanel.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/OphrinInputField.h"
#include "framework/ui/ScrolledSlots.h"

namespace client {

struct ChatSearchGuildMemberConfig {
    /// Gets the name of whoever is chosen.
    engine::Ref<framework::OphrinInputField> inputField;
};

/// The members of the player's guild, of whom one can be mentioned in the chat.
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
