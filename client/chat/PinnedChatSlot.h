#pragma once

#include "client/chat/ChatList.h"

namespace client {

/// Keeps the pinned message in sight once it has left the list at its upper edge.
class PinnedChatSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PinnedChatSlot>& d);

    /// Without a message nothing is pinned.
    void Setup(ChatSlot::EntryPtr entry, ChatSlot::TranslatedPtr translatedEntry, std::int64_t myGuildId);

private:
    void LateUpdate() override;

    engine::Ref<ChatList> _list;
    /// The window around the list. It gives way to the copy, and the list stays where it is.
    engine::Ref<engine::Node> _view;
    engine::Ref<ChatSlot> _slot;
    engine::Ref<framework::MultiSwitch> _visibleSwitch;
    std::optional<std::uint64_t> _message;
    float _covered = 0;
};

}  // namespace client
