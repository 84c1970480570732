#pragma once

#include "client/chat/ChatSlot.h"

namespace client {

/// A chat message. If a guild master has sent it to all members, the current guild master sees buttons to pin
/// and unpin it.
class MyChatSlot final : public ChatSlot {
public:
    static void Describe(engine::Descriptor<MyChatSlot>& d);

    void Setup(EntryPtr entry, TranslatedPtr translatedEntry, std::int64_t myGuildId,
               std::function<void()> beforeOpenMenu) override;

    void PinMessage() { Pin(true); }
    void UnpinMessage() { Pin(false); }
    const engine::Node& PinButton() const { return _pinMessageSwitch->Owner(); }

private:
    /// Both return false once the pin has expired.
    bool CanBePinned() const;
    bool CanBeUnpinned() const;
    void Pin(bool isPinned);

    SwitchRef _pinMessageSwitch;
    SwitchRef _pinnedMessageSwitch;
};

}  // namespace client
