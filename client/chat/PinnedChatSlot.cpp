#include "client/chat/PinnedChatSlot.h"

namespace client {

void PinnedChatSlot::Describe(engine::Descriptor<PinnedChatSlot>& d) {
    d.RequiredFields<&PinnedChatSlot::_list, &PinnedChatSlot::_slot, &PinnedChatSlot::_visibleSwitch>();
}

void PinnedChatSlot::Setup(ChatSlot::EntryPtr entry, ChatSlot::TranslatedPtr translatedEntry,
                           std::int64_t myGuildId) {
    _message = entry ? entry->TimestampNano() : 0;
    if (entry) _slot->Setup(std::move(entry), std::move(translatedEntry), myGuildId, {});
}

void PinnedChatSlot::LateUpdate() {
    _visibleSwitch->SetState(_message != 0 && _list->HasPassed(_message));
}

}  // namespace client
