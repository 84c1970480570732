/*
 * Keeps the chat's text field selected while the pointer is over one of the listed nodes, by
 * skipping the base class's deselection check. Anywhere else, the base class decides.
 */
#include "client/chat/ChatInputField.h"

#include <algorithm>

#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/render/View.h"

namespace client {

void ChatInputField::Describe(engine::Descriptor<ChatInputField>& d) {
    d.Base<framework::OphrinInputField>();
    d.Fields<&ChatInputField::_dontHideKeyboardWhenSelected>();
}

void ChatInputField::CheckDeselectionUpdate() {
    const auto& events = GetEngine().Get<engine::EventSystem>();
    const auto isTouched = [pointer = events.PointerPosition()](const engine::Ref<engine::Node>& node) {
        // Missing and inactive nodes don't count, so a hidden button can't hold the keyboard open.
        return node && node->IsActive() && engine::View::Main().Contains(*node, pointer);
    };
    const auto touched = std::ranges::find_if(_dontHideKeyboardWhenSelected, isTouched);
    if (touched == _dontHideKeyboardWhenSelected.end()) return OphrinInputField::CheckDeselectionUpdate();
    // Logs only when the press begins, not during it.
    if (IsEditing() && events.WentDown(engine::PointerButton::Left))
        engine::log::Info("will not hide keyboard, tapped object: " + (*touched)->Path());
}

}  // namespace client
