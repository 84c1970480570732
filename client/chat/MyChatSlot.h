#pragma once

#include "client/chat/ChatSlot.h"

namespace client {

/// A message of the own guild's chat: the guild master can pin what went to all members.
class MyChatSlot final : public ChatSlot {
public:
    static void Describe(engine::Descriptor<MyChatSlot>& d);

    void Setup(EntryPtr entry, TranslatedPtr translatedEntry, std::int64_t myGuildId,
               std::function<void()> beforeOpenMenu) override;

    void PinMessage() { Pin(true); }
    void UnpinMessage() { Pin(false); }
    const engine::Node& PinButton() const { return _pinMessageSwitch->Owner(); }

private:
    /// Neither once the pin has run out.
    bool CanBePinned() const;
    bool CanBeUnpinned() const;
    void Pin(bool isPinned);

    SwitchRef _pinMessageSwitch;
    SwitchRef _pinnedMessageSwitch;
};

}  // namespace client
