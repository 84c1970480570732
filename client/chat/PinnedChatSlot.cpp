/*
 * Setup fills the copy, and each LateUpdate decides anew whether it is visible and how much of the
 * view it covers. `_covered` holds the amount last applied, so the offsets are only touched when
 * it changes.
 */
#include "client/chat/PinnedChatSlot.h"

#include <cmath>

#include "engine/canvas/Layout.h"

namespace client {
namespace {

/// How far the messages reach under the pinned copy, so that they disappear behind its shadow.
constexpr float OVERLAP = 4;

}  // namespace

void PinnedChatSlot::Describe(engine::Descriptor<PinnedChatSlot>& d) {
    d.RequiredFields<&PinnedChatSlot::_list, &PinnedChatSlot::_view, &PinnedChatSlot::_slot,
                     &PinnedChatSlot::_visibleSwitch>();
}

void PinnedChatSlot::Setup(ChatSlot::EntryPtr entry, ChatSlot::TranslatedPtr translatedEntry,
                           std::int64_t myGuildId) {
    _message.reset();
    if (!entry) return;
    // Has to be read before `entry` is moved away in the next line.
    _message = entry->TimestampNano();
    _slot->Setup(std::move(entry), std::move(translatedEntry), myGuildId, {});
}

void PinnedChatSlot::LateUpdate() {
    const bool isVisible = _message && _list->HasPassed(*_message);
    _visibleSwitch->SetState(isVisible);
    // A slot that was hidden until now may not have its final size yet, and the next line measures
    // it.
    if (isVisible && _covered == 0) engine::layout::RebuildNow(_slot->Owner());
    const float covered = isVisible ? std::round(_slot->Owner().Size().y) - OVERLAP : 0;
    if (std::exchange(_covered, covered) == covered) return;
    // A height of 60.4 gives 60 - 4 = 56. The offsets -56 and 56 cancel out, so the messages don't
    // jump.
    _view->SetOffsetMax({0, -covered});
    _list->Owner().SetOffsetMax({0, covered});
}

}  // namespace client
