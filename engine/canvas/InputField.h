#pragma once

#include <optional>

#include "engine/canvas/EditableText.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Selectable.h"
#include "engine/data/Event.h"

namespace engine {

class InputMarks;
class ScreenKeyboard;

/// A single line, a text that wraps onto several lines, or several lines that the player ends with Return. In
/// the first two cases, Return submits the text.
enum class InputLines { Single, Wrapped, Multiple };

template <>
struct EnumNames<InputLines> {
    static constexpr std::pair<std::string_view, InputLines> VALUES[] = {
        {"single", InputLines::Single}, {"wrapped", InputLines::Wrapped}, {"multiple", InputLines::Multiple}};
};

/// The characters that may be typed. Numbers are whole numbers. A password is shown as dots and can't be
/// copied.
enum class InputContent { Plain, Number, Email, Password };

template <>
struct EnumNames<InputContent> {
    static constexpr std::pair<std::string_view, InputContent> VALUES[] = {
        {"plain", InputContent::Plain},
        {"number", InputContent::Number},
        {"email", InputContent::Email},
        {"password", InputContent::Password}};
};

/// A text that the player can edit. It is shown by a label, and the label's parent is the window through
/// which it is visible: text that is too long scrolls with the caret.
///
/// The caret position and the character limit are counted in characters as readers see them, not in bytes or
/// code points.
class InputField : public Selectable,
                   public IPointerClick,
                   public IBeginDrag,
                   public IDrag,
                   public IKeyInput {
public:
    static void Describe(Descriptor<InputField>& d);
    InputField();

    /// Sets the label that shows the text. The field controls the label's text, wrapping and tags.
    void SetLabel(Label* label);
    /// Sets a graphic that is shown while the field is empty.
    void SetPlaceholder(Graphic* placeholder);

    /// The current text, including what an input method hasn't finished.
    const std::string& Text() const { return _text.Text(); }
    /// Raises ValueChanged if the text changes, as typing does. Characters beyond the limit are cut off.
    void SetText(const std::string& text);
    void SetTextWithoutNotify(const std::string& text);
    /// Inserts text at the caret as if it had been typed. Characters that the field doesn't allow are left
    /// out. Tabs and, except with InputLines::Multiple, line breaks count as spaces.
    void Insert(std::string_view typed);

    /// 0 means no limit.
    int CharacterLimit() const { return _characterLimit; }
    void SetCharacterLimit(int limit) { _characterLimit = limit; }
    InputLines Lines() const { return _lines; }
    void SetLines(InputLines lines);
    InputContent Content() const { return _content; }
    void SetContent(InputContent content);
    /// A read-only text can still be selected and copied.
    bool IsReadOnly() const { return _isReadOnly; }
    void SetReadOnly(bool isReadOnly) { _isReadOnly = isReadOnly; }

    /// Whether the field receives keys and typed text.
    bool IsEditing() const { return _isEditing; }
    virtual void ActivateInputField();
    virtual void DeactivateInputField();

    int CaretPosition() const { return _text.Caret(); }
    /// Also clears the selection. A position beyond the end counts as the end.
    void SetCaretPosition(int position) { SelectText(position, position); }
    int SelectionAnchorPosition() const { return _text.Anchor(); }
    /// String positions are byte offsets into the text.
    void SetStringPosition(std::size_t position) { SetCaretPosition(_text.CharacterAt(position)); }
    std::size_t SelectionStringAnchorPosition() const { return _text.ByteAt(_text.Anchor()); }

    void SetSelectionColor(const Color& color) { _selectionColor = color; }
    /// Blinks per second. At 0 the caret is always visible.
    float CaretBlinkRate() const { return _caretBlinkRate; }
    void SetCaretBlinkRate(float rate) { _caretBlinkRate = rate; }
    /// Two taps within this time select a word. 0 turns this off.
    void SetDoubleClickDelay(float seconds) { _doubleClickDelay = seconds; }

    /// Whether the text scrolls back to its beginning when editing ends.
    void SetResetOnDeactivation(bool resets) { _resetOnDeactivation = resets; }
    void SetSelectAllOnFocus(bool selects) { _selectAllOnFocus = selects; }
    /// Whether to hide the line of text that some systems show above the on-screen keyboard.
    void SetHideMobileInput(bool hides) { _hideMobileInput = hides; }
    /// Whether editing leaves the on-screen keyboard closed, for fields whose keyboard is opened by other
    /// code.
    void SetHideSoftKeyboard(bool hides) { _hideSoftKeyboard = hides; }

    /// These events pass the text. Except with InputLines::Multiple, Return raises Submitted and then ends
    /// editing, unless a listener has started it again.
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
    /// Does nothing: unlike other selectables, a field is selected by a tap, not by a press. Otherwise
    /// scrolling across it would open the keyboard.
    void OnPressed() override {}
    void ShowState(State state, bool isInstant) override;

    /// If true, a caret near the left edge is moved to the middle by the next scroll, so that some of the
    /// hidden text before it becomes visible.
    void SetLastKeyWasBackspace(bool wasBackspace) { _lastKeyWasBackspace = wasBackspace; }

private:
    void BeginEditing();
    void EndEditing();
    void Submit();

    void TakeText(const InputEvent& event);
    /// Keeps the unfinished text of an input method, and makes the input method start again.
    void FinishText();
    void OnKey(const InputEvent& event);
    void SelectText(int anchor, int caret);
    void MoveCaret(int position, bool selects);
    void MoveLine(int lines, bool selects);
    std::pair<int, int> CaretLine() const;
    void Erase(int first, int end);
    void EraseBackwards();
    void Write(std::string_view typed);
    std::string Allowed(std::string_view typed) const;
    void Copy() const;
    void Changed();
    ScreenKeyboard* Keyboard() const;

    /// Returns the label's text, which is dots for a password.
    std::string ShownText() const;
    void UpdateLabel();
    int CharacterAt(Vec2 screenPoint) const;
    /// Returns the caret position after a tap at this point.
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
    /// The caret position for a tap that starts editing.
    std::optional<int> _tapped;
    double _pressTime = -1e9;
    /// Set while an input method has unfinished text: the text without the unfinished part, and the selection
    /// that this part replaces.
    std::optional<EditableText> _finished;

    /// How far the label has been moved to keep the caret visible.
    Vec2 _scroll;
    Ref<InputMarks> _marks;
    double _blinkStart = 0;
    int _blinkCaret = 0;
};

}  // namespace engine
