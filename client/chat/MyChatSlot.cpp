/*
 * Adds pinning to a chat message, with the entry's `pinnedTimestamp` as both the state and the end
 * of the pin. Setup sets the two switches once from this value, so Pin checks it again, because
 * the time may have run out while the button was visible.
 */
#include "client/chat/MyChatSlot.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "game/actions/Gameplay.h"

namespace client {

void MyChatSlot::Describe(engine::Descriptor<MyChatSlot>& d) {
    d.Base<ChatSlot>();
    d.RequiredFields<&MyChatSlot::_pinMessageSwitch, &MyChatSlot::_pinnedMessageSwitch>();
    d.Methods<&MyChatSlot::PinMessage, &MyChatSlot::UnpinMessage>();
}

void MyChatSlot::Setup(EntryPtr entry, TranslatedPtr translatedEntry, std::int64_t myGuildId,
                       std::function<void()> beforeOpenMenu) {
    // Must come first: the parameters are moved away here, and the checks below read the message
    // through Type() and Entry().
    ChatSlot::Setup(std::move(entry), std::move(translatedEntry), myGuildId, std::move(beforeOpenMenu));
    _pinMessageSwitch->SetState(CanBePinned() && AmIGuildMaster());
    _pinnedMessageSwitch->SetState(CanBeUnpinned() && AmIGuildMaster());
}

bool MyChatSlot::CanBePinned() const {
    return Type() == game::model::ChatMessageType::GmAll && ValueOf(Entry()->pinnedTimestamp) <= 0;
}

bool MyChatSlot::CanBeUnpinned() const {
    if (Type() != game::model::ChatMessageType::GmAll) return false;
    const std::int64_t end = ValueOf(Entry()->pinnedTimestamp);
    // With an end of 500, this holds up to and including 500. At 501 neither check passes, since
    // CanBePinned needs a value of 0 or less.
    return end >= 1 && end >= GameServices::GetCurrentTimestamp();
}

void MyChatSlot::Pin(bool isPinned) {
    auto* const game = GameServices::Gameplay();
    const bool isPossible = isPinned ? CanBePinned() : CanBeUnpinned();
    if (game && isPossible && AmIGuildMaster())
        game->guildActions.PinMessage(Entry()->TimestampNano(), isPinned);
}

}  // namespace client
