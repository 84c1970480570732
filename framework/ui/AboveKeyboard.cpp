#include "framework/ui/AboveKeyboard.h"

#include <algorithm>

#include "framework/ui/OphrinInputField.h"
#include "framework/ui/ScrollRectEx.h"

namespace framework {
namespace {

constexpr float GAP = 12;

}  // namespace

void AboveKeyboard::LateUpdate() {
    // A touch outside the field usually ends the editing. Don't move the page back until the finger is
    // lifted, or the touched element would move away from it.
    if (ScrollRectEx::IsAnyTouch()) return;
    const float lift = WantedLift();
    if (lift == _lift) return;
    const engine::Vec2 way{0, lift - std::exchange(_lift, lift)};
    Owner().SetAnchoredPosition(Owner().AnchoredPosition() + way);
}

float AboveKeyboard::WantedLift() const {
    const engine::Node* const field = OphrinInputField::FocusedOphrinInputField();
    if (!field || !field->IsBelow(Owner())) return 0;
    const float bottom = field->WorldBounds().Min().y - _lift;
    return std::max(0.0f, field->Get<OphrinInputField>()->KeyboardTop() + GAP - bottom);
}

}  // namespace framework
