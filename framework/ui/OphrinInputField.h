#pragma once

#include "engine/canvas/InputField.h"

namespace framework {

/// The text field for phones: a tap outside ends the editing, other widgets don't, text is never selected,
/// and the on-screen keyboard stays open when one field hands over to the next.
class OphrinInputField : public engine::InputField {
public:
    static void Describe(engine::Descriptor<OphrinInputField>& d);

    /// The one field that is being edited, or null.
    static engine::Node* FocusedOphrinInputField();
    bool IsSelected() const { return IsEditing(); }

    /// Where the on-screen keyboard ends, or the screen begins, in the scene.
    float KeyboardTop() const;

    void ActivateInputField() override;
    void DeactivateInputField() override;
    /// Moves the text so that the caret has letters on both sides.
    void ForceAdjustRectTransformDependingOnCaretPos() { SetLastKeyWasBackspace(true); }

    void OnDeselect() override;
    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;

    /// Keeps the keyboard open, also when something else is touched, until the player closes it.
    bool onlyManualKeyboardHide = false;
    /// Gets the focus when this one is submitted.
    engine::Ref<OphrinInputField> handOffOphrinInputField;

protected:
    void Awake() override;
    void OnDisable() override;
    void Start() override { _originalCaretBlinkRate = CaretBlinkRate(); }
    void Update() override;
    void OnApplicationFocus(bool hasFocus) override;

    virtual void CheckDeselectionUpdate();

private:
    void OnEditBegan();
    void OnEditEnded() { Log(" onEndEdit"); }
    void OnSubmitted();
    void KeepKeys();
    void DropSelection();
    void Log(const char* what) const;

    float _originalCaretBlinkRate = 0;
};

}  // namespace framework
