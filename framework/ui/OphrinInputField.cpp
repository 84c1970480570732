/*
 * Runs the editing of a text field and decides when it ends. A tap outside, the selection of
 * another text field, a submit, a disabled field and the loss of application focus all lead to
 * `DeactivateInputField`. The fields share one reference to the field whose editing began last,
 * which is set when editing begins and cleared when that field stops. In between, `Update` keeps
 * the node selected and the text unselected.
 */
#include "framework/ui/OphrinInputField.h"

#include "engine/canvas/EventSystem.h"
#include "engine/canvas/ScreenKeyboard.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/render/View.h"

namespace framework {
namespace {

engine::Ref<OphrinInputField> focused;

}  // namespace

void OphrinInputField::Describe(engine::Descriptor<OphrinInputField>& d) {
    d.Base<engine::InputField>();
    d.Fields<&OphrinInputField::onlyManualKeyboardHide, &OphrinInputField::handOffOphrinInputField>();
}

engine::Node* OphrinInputField::FocusedOphrinInputField() {
    return focused ? &focused->Owner() : nullptr;
}

float OphrinInputField::KeyboardTop() const {
    const auto* const keyboard = GetEngine().Find<engine::ScreenKeyboard>();
    return engine::View::Main().ToScene({0, keyboard ? keyboard->CoveredHeight() : 0}).y;
}

void OphrinInputField::ActivateInputField() {
    if (!IsEditing()) InputField::ActivateInputField();
}

void OphrinInputField::DeactivateInputField() {
    if (!IsEditing()) return;
    Log(" OnDeselect ----------");
    // If another field has already taken over `focused`, the event system's selection belongs to
    // that field and is left alone.
    if (focused == this) {
        focused = nullptr;
        if (auto* const events = GetEngine().Find<engine::EventSystem>()) events->Select(nullptr);
    }
    // Calls the base version directly, because the override ends the editing only if another text
    // field is selected.
    InputField::OnDeselect();
}

void OphrinInputField::OnDeselect() {
    // Selecting another text field ends the editing, but selecting a button doesn't: the player can tap
    // buttons while a field with `onlyManualKeyboardHide` is being edited. For other fields,
    // `CheckDeselectionUpdate` handles taps outside.
    const engine::Node* const next = GetEngine().Get<engine::EventSystem>().Selected();
    if (next && next->Get<InputField>()) DeactivateInputField();
}

void OphrinInputField::OnPointerDown(engine::PointerEvent& event) {
    InputField::OnPointerDown(event);
    SetCaretBlinkRate(0);
}

void OphrinInputField::OnPointerUp(engine::PointerEvent& event) {
    InputField::OnPointerUp(event);
    SetCaretBlinkRate(_originalCaretBlinkRate);
}

void OphrinInputField::Awake() {
    SetResetOnDeactivation(true);
    SetHideMobileInput(true);
    SetSelectAllOnFocus(false);
    SetDoubleClickDelay(0);
    SetSelectionColor({0, 0, 0, 0});
    const auto listen = [this](engine::Event<std::string>& event, void (OphrinInputField::*method)()) {
        event.Subscribe(this, [this, method](const std::string&) { (this->*method)(); });
    };
    listen(EditBegan(), &OphrinInputField::OnEditBegan);
    listen(EditEnded(), &OphrinInputField::OnEditEnded);
    listen(Submitted(), &OphrinInputField::OnSubmitted);
    listen(ValueChanged(), &OphrinInputField::ForceAdjustRectTransformDependingOnCaretPos);
}

void OphrinInputField::OnDisable() {
    DeactivateInputField();
    InputField::OnDisable();
}

void OphrinInputField::Update() {
    CheckDeselectionUpdate();
    // Asked after `CheckDeselectionUpdate`, which may just have ended the editing. Otherwise
    // `KeepSelected` would select the field again at once.
    if (!IsEditing()) return;
    KeepSelected();
    DropSelection();
}

void OphrinInputField::OnApplicationFocus(bool hasFocus) {
    if (!hasFocus) DeactivateInputField();
}

void OphrinInputField::CheckDeselectionUpdate() {
    // With `onlyManualKeyboardHide`, taps outside are ignored until another field has taken over
    // `focused`.
    if (!IsEditing() || (onlyManualKeyboardHide && focused == this)) return;
    const auto& events = GetEngine().Get<engine::EventSystem>();
    const bool isTouched = events.WentDown(engine::PointerButton::Left);
    if (isTouched && !engine::View::Main().Contains(Owner(), events.PointerPosition()))
        DeactivateInputField();
}

void OphrinInputField::OnEditBegan() {
    focused = this;
    Log(" onSelect");
}

void OphrinInputField::OnSubmitted() {
    // This clears the event system's selection, so it has to happen before the next field is
    // activated.
    DeactivateInputField();
    if (handOffOphrinInputField) handOffOphrinInputField->ActivateInputField();
}

void OphrinInputField::KeepSelected() {
    auto& events = GetEngine().Get<engine::EventSystem>();
    // A tapped button takes the selection away from the field. It is taken back here in the next
    // update, so the editing goes on.
    if (events.Selected() != &Owner()) events.Select(&Owner());
}

void OphrinInputField::DropSelection() {
    if (CaretPosition() != SelectionAnchorPosition()) SetStringPosition(SelectionStringAnchorPosition());
}

void OphrinInputField::Log(const char* what) const {
    engine::log::Info(Owner().Name() + what);
}

}  // namespace framework
