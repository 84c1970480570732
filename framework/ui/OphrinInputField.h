#pragma once

#include "engine/canvas/InputField.h"

namespace framework {

/// The text field for phones. A tap outside ends the editing, unless `onlyManualKeyboardHide` is set. Text is
/// never selected. The on-screen keyboard stays open when one field passes the focus on to the next.
class OphrinInputField : public engine::InputField {
public:
    static void Describe(engine::Descriptor<OphrinInputField>& d);

    /// The node of the field that is being edited, or null.
    static engine::Node* FocusedOphrinInputField();
    bool IsSelected() const { return IsEditing(); }

    /// The upper edge of the on-screen keyboard in scene coordinates. The lower edge of the screen if the
    /// keyboard is closed.
    float KeyboardTop() const;

    void ActivateInputField() override;
    void DeactivateInputField() override;
    /// Scrolls a long text so that some of the characters before the caret are visible, too.
    void ForceAdjustRectTransformDependingOnCaretPos() { SetLastKeyWasBackspace(true); }

    void OnDeselect() override;
    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;

    /// Whether the keyboard stays open when the player taps outside the field.
    bool onlyManualKeyboardHide = false;
    /// The field that gets the focus when this one is submitted.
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
    void KeepSelected();
    void DropSelection();
    void Log(const char* what) const;

    float _originalCaretBlinkRate = 0;
};

}  // namespace framework
