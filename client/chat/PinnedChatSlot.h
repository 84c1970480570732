#pragma once

#include "client/chat/ChatList.h"

namespace client {

/// Shows a copy of the pinned message at the top of the chat while the message itself begins above the view
/// or isn't loaded.
class PinnedChatSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PinnedChatSlot>& d);

    /// Without an `entry`, nothing is pinned.
    void Setup(ChatSlot::EntryPtr entry, ChatSlot::TranslatedPtr translatedEntry, std::int64_t myGuildId);

private:
    void LateUpdate() override;

    engine::Ref<ChatList> _list;
    /// The window around the list. It gets smaller to make space for the copy, while the list stays where it
    /// is.
    engine::Ref<engine::Node> _view;
    engine::Ref<ChatSlot> _slot;
    engine::Ref<framework::MultiSwitch> _visibleSwitch;
    std::optional<std::uint64_t> _message;
    float _covered = 0;
};

}  // namespace client
