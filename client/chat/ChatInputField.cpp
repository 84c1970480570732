#include "client/chat/ChatInputField.h"

#include <algorithm>

#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "engine/render/View.h"

namespace client {

void ChatInputField::Describe(engine::Descriptor<ChatInputField>& d) {
    d.Base<framework::OphrinInputField>();
    d.Fields<&ChatInputField::_dontHideKeyboardWhenSelected>();
}

void ChatInputField::CheckDeselectionUpdate() {
    const engine::Vec2 pointer = GetEngine().Get<engine::EventSystem>().PointerPosition();
    const auto isTouched = [pointer](const engine::Ref<engine::Node>& node) {
        return node && node->IsActive() && engine::View::Main().Contains(*node, pointer);
    };
    if (std::ranges::none_of(_dontHideKeyboardWhenSelected, isTouched))
        OphrinInputField::CheckDeselectionUpdate();
}

}  // namespace client
