#pragma once

#include <optional>

#include "engine/canvas/EditableText.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Selectable.h"
#include "engine/data/Event.h"

namespace engine {

class InputMarks;
class ScreenKeyboard;

/// One line; one text that is broken into several lines; or lines that the player ends with Return, which
/// submits the text in the other two.
enum class InputLines { Single, Wrapped, Multiple };

template <>
struct EnumNames<InputLines> {
    static constexpr std::pair<std::string_view, InputLines> VALUES[] = {
        {"single", InputLines::Single}, {"wrapped", InputLines::Wrapped}, {"multiple", InputLines::Multiple}};
};

/// What may be typed. Numbers are whole ones; a password shows as dots and can't be copied.
enum class InputContent { Plain, Number, Email, Password };

template <>
struct EnumNames<InputContent> {
    static constexpr std::pair<std::string_view, InputContent> VALUES[] = {
        {"plain", InputContent::Plain},
        {"number", InputContent::Number},
        {"email", InputContent::Email},
        {"password", InputContent::Password}};
};

/// Lets the player write. The text stands in a label whose parent is the window that it is seen through: a
/// text that is too long moves along with the caret.
///
/// Places in the text are counted in characters as readers see them.
class InputField : public Selectable,
                   public IPointerClick,
                   public IBeginDrag,
                   public IDrag,
                   public IKeyInput {
public:
    static void Describe(Descriptor<InputField>& d);
    InputField();

    /// Shows the text. The field sees to the label's settings.
    void SetLabel(Label* label);
    /// Shows as long as there is no text.
    void SetPlaceholder(Graphic* placeholder);

    /// What the player sees, including what an input method hasn't finished.
    const std::string& Text() const { return _text.Text(); }
    /// Raises ValueChanged when it differs, like typing. What exceeds the character limit is cut off.
    void SetText(const std::string& text);
    void SetTextWithoutNotify(const std::string& text);
    /// At the caret, as if it had been typed: what the field doesn't take is left out.
    void Insert(std::string_view typed);

    /// 0 is no limit.
    int CharacterLimit() const { return _characterLimit; }
    void SetCharacterLimit(int limit) { _characterLimit = limit; }
    InputLines Lines() const { return _lines; }
    void SetLines(InputLines lines);
    InputContent Content() const { return _content; }
    void SetContent(InputContent content);
    /// Can still be selected and copied.
    bool IsReadOnly() const { return _isReadOnly; }
    void SetReadOnly(bool isReadOnly) { _isReadOnly = isReadOnly; }

    /// Whether keys and text go here now.
    bool IsEditing() const { return _isEditing; }
    virtual void ActivateInputField();
    virtual void DeactivateInputField();

    int CaretPosition() const { return _text.Caret(); }
    /// Selects nothing. Beyond the end counts as the end.
    void SetCaretPosition(int position) { SelectText(position, position); }
    int SelectionAnchorPosition() const { return _text.Anchor(); }
    /// The same places as bytes of the text.
    void SetStringPosition(std::size_t position) { SetCaretPosition(_text.CharacterAt(position)); }
    std::size_t SelectionStringAnchorPosition() const { return _text.ByteAt(_text.Anchor()); }

    void SetSelectionColor(const Color& color) { _selectionColor = color; }
    /// Blinks a second; 0 leaves the caret on.
    float CaretBlinkRate() const { return _caretBlinkRate; }
    void SetCaretBlinkRate(float rate) { _caretBlinkRate = rate; }
    /// Two taps within this time select a word; 0 means never.
    void SetDoubleClickDelay(float seconds) { _doubleClickDelay = seconds; }

    /// Whether the text moves back to its beginning when editing ends.
    void SetResetOnDeactivation(bool resets) { _resetOnDeactivation = resets; }
    void SetSelectAllOnFocus(bool selects) { _selectAllOnFocus = selects; }
    /// Whether the system's keyboard comes without its own line of text.
    void SetHideMobileInput(bool hides) { _hideMobileInput = hides; }
    /// Whether somebody else cares for the on-screen keyboard.
    void SetHideSoftKeyboard(bool hides) { _hideSoftKeyboard = hides; }

    /// All are raised with the text. Return first submits it and then ends the editing, unless a listener has
    /// begun it anew.
    Event<std::string>& ValueChanged() { return _valueChanged; }
    Event<std::string>& EditBegan() { return _editBegan; }
    Event<std::string>& EditEnded() { return _editEnded; }
    Event<std::string>& Submitted() { return _submitted; }

    void OnSelect() override;
    void OnDeselect() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& /*event*/) const override { return _isEditing; }
    bool OnKeyInput(const InputEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    /// Taps and not presses select it: a finger that comes to scroll opens no keyboard.
    void OnPressed() override {}
    void ShowState(State state, bool isInstant) override;

    /// After this a text that is partly hidden before the caret moves so far that some of it shows again.
    void SetLastKeyWasBackspace(bool wasBackspace) { _lastKeyWasBackspace = wasBackspace; }

private:
    void BeginEditing();
    void EndEditing();
    void Submit();

    void TakeText(const InputEvent& event);
    /// Keeps what an input method has put together so far, and makes it begin anew.
    void FinishText();
    void OnKey(const InputEvent& event);
    void SelectText(int anchor, int caret);
    void MoveCaret(int position, bool selects);
    void MoveLine(int lines, bool selects);
    std::pair<int, int> CaretLine() const;
    /// Whether the line with the caret runs from right to left.
    bool IsRightToLeft() const;
    void Erase(int first, int end);
    void EraseBackwards();
    void Write(std::string_view typed);
    std::string Allowed(std::string_view typed) const;
    void Copy() const;
    void Changed();
    ScreenKeyboard* Keyboard() const;

    /// What the label says: dots for passwords.
    std::string ShownText() const;
    void UpdateLabel();
    int CharacterAt(Vec2 screenPoint) const;
    /// Where to continue writing after a tap.
    int TappedCharacter(Vec2 screenPoint) const;
    Rect CaretMark() const;
    void ScrollToCaret();
    void AddMarks();
    void UpdateMarks();
    bool IsCaretOn();

    Ref<Label> _label;
    Ref<Graphic> _placeholder;
    EditableText _text;
    int _characterLimit = 0;
    InputLines _lines = InputLines::Single;
    InputContent _content = InputContent::Plain;
    bool _isReadOnly = false;

    Color _selectionColor{0.29f, 0.69f, 1, 0.45f};
    Color _caretColor{0.2f, 0.15f, 0.37f, 1};
    float _caretBlinkRate = 0.85f;
    float _doubleClickDelay = 0.4f;
    bool _resetOnDeactivation = true;
    bool _selectAllOnFocus = false;
    bool _hideMobileInput = true;
    bool _hideSoftKeyboard = false;
    bool _lastKeyWasBackspace = false;

    Event<std::string> _valueChanged;
    Event<std::string> _editBegan;
    Event<std::string> _editEnded;
    Event<std::string> _submitted;

    bool _isEditing = false;
    int _editingsBegun = 0;
    /// Whether this field has opened the on-screen keyboard.
    bool _hasKeyboard = false;
    /// Where a tap wants the caret as soon as editing begins.
    std::optional<int> _tapped;
    double _pressTime = -1e9;
    /// While an input method puts text together: what stood here before, with the selection it replaces.
    std::optional<EditableText> _finished;

    /// How far the label has been moved so that the caret shows.
    Vec2 _scroll;
    Ref<InputMarks> _marks;
    double _blinkStart = 0;
    int _blinkCaret = 0;
};

}  // namespace engine
