/*
 * Turns typed text and keys into edits of a text and shows the result through a label. Editing
 * runs from BeginEditing to EndEditing, mostly driven by selection, and key events count only in
 * between. Typed and pasted text goes through TakeText, which filters and cuts it in Write, while
 * other keys go to OnKey. Edits by the player end in Changed, which refreshes the label and then
 * tells the listeners. While an input method is composing, _finished keeps the text without the
 * unfinished part, so FinishText has to run before anything else moves the caret or changes the
 * text. Once per frame, LateUpdate scrolls the label and then redraws selection, underline and
 * caret.
 */
#include "engine/canvas/InputField.h"

#include "engine/canvas/EventSystem.h"
#include "engine/canvas/InputMarks.h"
#include "engine/canvas/ScreenKeyboard.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"
#include "engine/render/text/TextCharacters.h"

namespace engine {
namespace {

constexpr std::string_view DOT = "•";
constexpr float CARET_WIDTH = 3;
constexpr float UNDERLINE_HEIGHT = 2;

// Takes each pair of neighbouring offsets as the start and end of one character, so the last
// offset only serves as an end.
template <class Use>
void ForEachCharacter(std::string_view text, const Use& use) {
    const std::vector<std::size_t> offsets = CharacterOffsets(text);
    for (std::size_t i = 0; i + 1 < offsets.size(); ++i)
        use(text.substr(offsets[i], offsets[i + 1] - offsets[i]));
}

// A negative count gives an empty text, and one that is too large gives the whole text: three
// characters have four offsets, so a count of 5 is reduced to index 3.
std::string FirstCharacters(std::string_view text, int count) {
    const std::vector<std::size_t> offsets = CharacterOffsets(text);
    const std::size_t end = std::min(static_cast<std::size_t>(std::max(0, count)), offsets.size() - 1);
    return std::string(text.substr(0, offsets[end]));
}

}  // namespace

void InputField::Describe(Descriptor<InputField>& d) {
    d.Base<Selectable>();
    d.Field("label", &InputField::_label).Required();
    d.Field("placeholder", &InputField::_placeholder);
    d.Property("lines", &InputField::Lines, &InputField::SetLines);
    d.Property("content", &InputField::Content, &InputField::SetContent);
    d.Field("characterLimit", &InputField::_characterLimit);
    // Uses the setter without notification, so a text set through this property is cut to the
    // limit and shown, but raises no event.
    d.Property("text", &InputField::Text, &InputField::SetTextWithoutNotify);
    d.Field("isReadOnly", &InputField::_isReadOnly);
    d.Field("selectionColor", &InputField::_selectionColor);
    d.Field("caretColor", &InputField::_caretColor);
    d.Field("caretBlinkRate", &InputField::_caretBlinkRate);
    d.Field("doubleClickDelay", &InputField::_doubleClickDelay);
    d.Field("resetOnDeactivation", &InputField::_resetOnDeactivation);
    d.Field("selectAllOnFocus", &InputField::_selectAllOnFocus);
    d.Field("hideMobileInput", &InputField::_hideMobileInput);
    d.Field("hideSoftKeyboard", &InputField::_hideSoftKeyboard);
    d.Event("onValueChanged", &InputField::_valueChanged);
    d.Event("onSelect", &InputField::_editBegan);
    d.Event("onEndEdit", &InputField::_editEnded);
    d.Event("onSubmit", &InputField::_submitted);
    d.Methods<&InputField::ActivateInputField, &InputField::DeactivateInputField>();
}

InputField::InputField() {
    // Don't shrink the field while it is pressed: the letters would be hard to hit.
    SetLooks({.pressed = {}});
}

void InputField::SetLabel(Label* label) {
    _label = label;
    UpdateLabel();
}

void InputField::SetPlaceholder(Graphic* placeholder) {
    _placeholder = placeholder;
    UpdateLabel();
}

// Compares the text after it has been cut: with a limit of 3 and the text "abc", setting "abcd"
// raises nothing.
void InputField::SetText(const std::string& text) {
    const std::string former = Text();
    SetTextWithoutNotify(text);
    if (Text() != former) _valueChanged.Raise(Text());
}

void InputField::SetTextWithoutNotify(const std::string& text) {
    // Without this, the next event of the input method would bring back the saved text and
    // overwrite the new one.
    FinishText();
    // Only the limit applies here. The rules in Allowed are for typed and inserted text.
    _text.SetText(_characterLimit > 0 ? FirstCharacters(text, _characterLimit) : text);
    UpdateLabel();
}

void InputField::SetLines(InputLines lines) {
    _lines = lines;
    UpdateLabel();
}

void InputField::SetContent(InputContent content) {
    _content = content;
    UpdateLabel();
}

void InputField::ActivateInputField() {
    const EventSystem* const events = GetEngine().Find<EventSystem>();
    if (events && events->Selected() == &Owner()) {
        BeginEditing();
    } else {
        Select();
    }
}

void InputField::DeactivateInputField() {
    EndEditing();
    EventSystem* const events = GetEngine().Find<EventSystem>();
    // Selection is checked after EndEditing because a listener of EditEnded may have selected
    // another node, which has to stay selected.
    if (events && events->Selected() == &Owner()) events->Select(nullptr);
}

void InputField::OnSelect() {
    Selectable::OnSelect();
    BeginEditing();
}

void InputField::OnDeselect() {
    Selectable::OnDeselect();
    EndEditing();
}

void InputField::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (!_isEditing) return;
    const double now = GetEngine().GetClock().RealTime();
    // Stores this press and compares it with the one before. With a delay of 0.4, presses at 10.0
    // and 10.3 seconds select a word. OnPointerClick also stores its time, so the tap that starts
    // editing counts as the first of the two.
    const bool isSecond = now - std::exchange(_pressTime, now) < _doubleClickDelay;
    const int character = TappedCharacter(event.position);
    if (isSecond) {
        const auto [first, end] = _text.WordAt(character);
        SelectText(first, end);
    } else {
        SetCaretPosition(character);
    }
}

void InputField::OnPointerClick(PointerEvent& event) {
    if (_isEditing || !IsActiveAndEnabled() || !IsInteractable()) return;
    _pressTime = GetEngine().GetClock().RealTime();
    // Activation passes no position, so the tapped one waits here until BeginEditing takes it.
    _tapped = TappedCharacter(event.position);
    ActivateInputField();
}

void InputField::OnBeginDrag(PointerEvent& event) {
    // Starts at the point of the press, not where the drag was noticed, so that OnDrag extends the
    // selection from the character first touched.
    if (_isEditing) SetCaretPosition(CharacterAt(event.pressPosition));
}

void InputField::OnDrag(PointerEvent& event) {
    if (_isEditing) SelectText(_text.Anchor(), CharacterAt(event.position));
}

bool InputField::OnKeyInput(const InputEvent& event) {
    if (!_isEditing) return false;
    if (event.kind == InputKind::Text || event.kind == InputKind::TextEditing) {
        TakeText(event);
    } else if (event.kind == InputKind::KeyDown) {
        // Only keys that the input method doesn't need arrive here, and they end its unfinished text. Keep
        // that text now, because the input method may deliver it only after the key.
        FinishText();
        OnKey(event);
    }
    return true;
}

void InputField::OnEnable() {
    Selectable::OnEnable();
    UpdateLabel();
}

void InputField::OnDisable() {
    // Runs before the base class is disabled, so the keyboard closes and listeners get EditEnded
    // even if the field is switched off during editing.
    EndEditing();
    Selectable::OnDisable();
}

void InputField::LateUpdate() {
    if (!_label) return;
    // If the keyboard that this field opened is no longer shown, editing ends as well.
    if (_isEditing && _hasKeyboard && !Keyboard()->IsShown()) DeactivateInputField();
    // Goes on after editing while the label is still displaced, so that a caret reset to 0 brings
    // the beginning of the text back into view.
    if (_isEditing || _scroll != Vec2()) ScrollToCaret();
    // Has to follow the scrolling: the marks copy the label's transform and would otherwise lag
    // behind it by a frame.
    if (_isEditing) UpdateMarks();
}

void InputField::ShowState(State state, bool isInstant) {
    // Don't show a press for touches that only move the caret.
    if (_isEditing && state == State::Pressed) state = State::Selected;
    Selectable::ShowState(state, isInstant);
}

void InputField::BeginEditing() {
    if (_isEditing || !_label || !IsActiveAndEnabled() || !IsInteractable()) return;
    _isEditing = true;
    // Lets Submit notice that a listener has started editing again.
    ++_editingsBegun;
    // Taken out, so that a later start without a tap doesn't reuse the old position. In a text of
    // 5 characters, a tap at 2 puts the caret at 2, a start from code puts it at 5, and selecting
    // all on focus overrides both with 0 to 5.
    const std::optional<int> tapped = std::exchange(_tapped, std::nullopt);
    const int end = _text.CharacterCount();
    _text.Select(_selectAllOnFocus ? 0 : tapped.value_or(end),
                 _selectAllOnFocus ? end : tapped.value_or(end));
    AddMarks();
    if (ScreenKeyboard* const keyboard = Keyboard(); keyboard && !_hideSoftKeyboard && !_isReadOnly) {
        const Rect bounds = Owner().WorldBounds();
        const View view = View::Main();
        keyboard->Show(Rect::FromMinMax(view.ToScreen(bounds.Min()), view.ToScreen(bounds.Max())),
                       _hideMobileInput);
        _hasKeyboard = true;
    }
    _editBegan.Raise(Text());
}

void InputField::EndEditing() {
    if (!_isEditing) return;
    FinishText();
    // Cleared before the event is raised, so that a listener can begin editing again and a nested
    // call returns at once.
    _isEditing = false;
    // Hides the keyboard only if this field opened it.
    if (std::exchange(_hasKeyboard, false) && Keyboard()) Keyboard()->Hide();
    if (_marks) Destroy(_marks->Owner());
    // Drops the selection in either case, because setting the caret also moves the anchor.
    SetCaretPosition(_resetOnDeactivation ? 0 : CaretPosition());
    _editEnded.Raise(Text());
}

void InputField::Submit() {
    const int submitted = _editingsBegun;
    _submitted.Raise(Text());
    // The count differs only if a listener ended editing and began it anew. Activating a field
    // that is still being edited changes nothing, since BeginEditing returns early. The qualified
    // call skips overrides in derived classes.
    if (_editingsBegun == submitted) InputField::DeactivateInputField();
}

void InputField::TakeText(const InputEvent& event) {
    if (_isReadOnly) return;
    const std::string former = Text();
    // Each event replaces the previous unfinished part. If "ab" is followed by the unfinished "k"
    // and then "ka", the text goes back from "abk" to "ab" before it becomes "abka". An empty
    // event thus removes the unfinished part and restores the selection it had replaced.
    if (_finished) _text = *std::exchange(_finished, std::nullopt);
    EditableText finished = _text;
    Write(event.text);
    if (event.kind == InputKind::TextEditing && !event.text.empty()) {
        // The event's caret counts from the start of the unfinished part. Write may have left out
        // characters, so the caret goes no further than where Write put it.
        const int caret = std::min(finished.Selection().first + event.caret, _text.Caret());
        _text.Select(caret, caret);
        _finished = std::move(finished);
    }
    if (Text() != former) Changed();
}

void InputField::FinishText() {
    if (!_finished) return;
    // The text already contains the unfinished part. Dropping the saved copy keeps it, because the
    // next event then has nothing to go back to.
    _finished.reset();
    if (auto* const events = GetEngine().Find<EventSystem>()) events->KeepUnfinishedText();
}

void InputField::OnKey(const InputEvent& event) {
    const auto [first, end] = _text.Selection();
    const bool hasSelection = _text.HasSelection();
    _lastKeyWasBackspace = event.key == Key::Backspace;
    switch (event.key) {
        case Key::Backspace:
            return hasSelection ? Erase(first, end) : EraseBackwards();
        case Key::Delete:
            // At the end of the text, the range is empty after limiting and Erase does nothing.
            return Erase(first, hasSelection ? end : end + 1);
        case Key::Left:
        case Key::Right:
            // Each key moves through the whole text in one direction, even if some lines run the other way.
            // Otherwise, the caret could get stuck between two lines.
            if ((event.key == Key::Left) == IsRightToLeft(_label->Text()))
                return MoveCaret(hasSelection && !event.shift ? end : _text.Caret() + 1, event.shift);
            // Without Shift, a selection collapses to the side the key points to: with 2 to 5
            // selected in a left-to-right text, Left goes to 2 and Right to 5.
            return MoveCaret(hasSelection && !event.shift ? first : _text.Caret() - 1, event.shift);
        case Key::Up:
            return MoveLine(1, event.shift);
        case Key::Down:
            return MoveLine(-1, event.shift);
        case Key::Home:
            return MoveCaret(CaretLine().first, event.shift);
        case Key::End:
            return MoveCaret(CaretLine().second, event.shift);
        case Key::Return:
            return _lines == InputLines::Multiple ? Insert("\n") : Submit();
        case Key::Escape:
            return DeactivateInputField();
        default:
            break;
    }
    if (!event.control) return;
    if (event.key == Key::A) _text.Select(0, _text.CharacterCount());
    if (event.key == Key::C || event.key == Key::X) Copy();
    // Copy refuses passwords, so cutting one must not erase it either, or the text would be lost.
    if (event.key == Key::X && _content != InputContent::Password && hasSelection) Erase(first, end);
    if (event.key == Key::V) Insert(GetEngine().Get<Display>().ClipboardText());
}

void InputField::SelectText(int anchor, int caret) {
    // The saved selection would otherwise pull the next input method event back to the old place.
    FinishText();
    _text.Select(anchor, caret);
}

void InputField::MoveCaret(int position, bool selects) {
    _text.SetCaret(position);
    // Reads the caret back instead of using the argument, which can lie outside the text, such as
    // -1 after Left at the start.
    if (!selects) _text.SetAnchor(_text.Caret());
}

void InputField::MoveLine(int lines, bool selects) {
    // A single line has nothing above or below, so Up goes to its start and Down to its end.
    if (_lines == InputLines::Single) return MoveCaret(lines > 0 ? 0 : _text.CharacterCount(), selects);
    const Rect caret = _label->GetLayout().Caret(_text.Caret());
    // Y grows upwards, so one line up aims a caret's height above the middle of the caret.
    const Vec2 target = caret.Center() + Vec2{0, caret.size.y * static_cast<float>(lines)};
    MoveCaret(_label->GetLayout().CaretAt(target), selects);
}

// Only line breaks in the text count here, not wrapping, so Home in a wrapped paragraph goes to
// the paragraph's start. In "ab\ncd" with the caret at 4, the result is 3 and 5.
std::pair<int, int> InputField::CaretLine() const {
    int first = _text.Caret();
    int end = first;
    while (first > 0 && _text.Between(first - 1, first) != "\n") --first;
    while (end < _text.CharacterCount() && _text.Between(end, end + 1) != "\n") ++end;
    return {first, end};
}

void InputField::Erase(int first, int end) {
    if (_isReadOnly) return;
    _text.Select(first, end);
    if (!_text.HasSelection()) return;
    _text.Replace("");
    Changed();
}

// Replaces the character before the caret with what WithoutLastMark leaves of it, so a character
// made of several parts can take more than one press to disappear.
void InputField::EraseBackwards() {
    if (_isReadOnly || _text.Caret() == 0) return;
    const std::string_view next = _text.Between(_text.Caret(), _text.Caret() + 1);
    _text.SetAnchor(_text.Caret() - 1);
    std::string_view rest = WithoutLastMark(_text.SelectedText());
    // The caret can't be inside a character, so the rest must not combine with the next letter.
    while (!rest.empty() && !next.empty() && CountCharacters(std::string(rest).append(next)) == 1)
        rest = WithoutLastMark(rest);
    _text.Replace(rest);
    Changed();
}

void InputField::Insert(std::string_view typed) {
    // Otherwise TakeText would go back to the saved text, and the insertion would replace the
    // unfinished part instead of following it.
    FinishText();
    TakeText({.kind = InputKind::Text, .text = std::string(typed)});
}

void InputField::Write(std::string_view typed) {
    std::string text = Allowed(typed);
    if (_characterLimit > 0) {
        // Count the new text together with the text before it: a vowel sign joins the letter before it and
        // doesn't count as a character.
        const auto [first, end] = _text.Selection();
        const std::string before(_text.Between(0, first));
        // The count covers the text before the selection plus the new text. With a limit of 5,
        // "abcd" with 1 to 3 selected and "wxyz" typed, 5 - 4 + 3 = 4 characters of "awxyz"
        // remain, so "wxy" is inserted and the text becomes "awxyd". If the text is already over
        // the limit, nothing may be left to insert.
        text = FirstCharacters(before + text, _characterLimit - _text.CharacterCount() + end);
        text.erase(0, before.size());
    }
    // The selection survives if nothing may be inserted, for example when a letter is typed over a
    // selected number.
    if (text.empty()) return;
    _text.Replace(text);
    _lastKeyWasBackspace = false;
}

std::string InputField::Allowed(std::string_view typed) const {
    // The selected text is about to be replaced, so it is left out of the checks: a minus sign can
    // be typed over a selected "-5".
    const auto [first, end] = _text.Selection();
    const std::string_view before = _text.Between(0, first);
    const std::string_view after = _text.Between(end, _text.CharacterCount());
    const auto isTaken = [&](char c, std::string_view more) {
        return std::ranges::any_of(std::array{before, after, more}, [c](std::string_view text) {
            return text.find(c) != std::string_view::npos;
        });
    };
    std::string allowed;
    ForEachCharacter(typed, [&](std::string_view character) {
        // A carriage return with a line feed arrives as one character and so becomes one line
        // break or space, not two.
        constexpr std::string_view LINE_ENDS[] = {"\r\n", "\r", "\n", "\xC2\x85", "\u2028", "\u2029"};
        if (std::ranges::find(LINE_ENDS, character) != std::end(LINE_ENDS)) {
            character = _lines == InputLines::Multiple ? "\n" : " ";
        } else if (character == "\t") {
            character = " ";
        }
        // The first byte is enough: in UTF-8, characters beyond ASCII begin with a byte that is
        // neither a control character nor a digit. As char may be signed, such a byte can be
        // negative, hence the test against 0 below.
        const char c = character.front();
        const bool isControl = c != '\n' && ((c >= 0 && c < ' ') || c == 0x7F);
        const bool isDigit = c >= '0' && c <= '9';
        if (isControl) return;
        // A minus sign is accepted only at the very start and only once, so "-1-2" typed into an
        // empty field gives "-12".
        if (_content == InputContent::Number && !isDigit &&
            !(c == '-' && before.empty() && allowed.empty() && !isTaken('-', {})))
            return;
        // Looks at the characters accepted so far as well, so pasting "a@b@c" gives "a@bc".
        if (_content == InputContent::Email && (c == ' ' || (c == '@' && isTaken('@', allowed)))) return;
        allowed.append(character);
    });
    return allowed;
}

void InputField::Copy() const {
    if (_content == InputContent::Password || !_text.HasSelection()) return;
    GetEngine().Get<Display>().SetClipboardText(std::string(_text.SelectedText()));
}

void InputField::Changed() {
    // The label comes first, so that listeners find it up to date.
    UpdateLabel();
    _valueChanged.Raise(Text());
}

ScreenKeyboard* InputField::Keyboard() const {
    return GetEngine().Find<ScreenKeyboard>();
}

std::string InputField::ShownText() const {
    if (_content != InputContent::Password) return Text();
    std::string dots;
    // One dot for each character keeps caret positions in the text valid in the label's layout.
    for (int i = _text.CharacterCount(); i > 0; --i) dots.append(DOT);
    return dots;
}

void InputField::UpdateLabel() {
    if (!_label) return;
    std::string text = ShownText();
    if (_placeholder) _placeholder->SetEnabled(text.empty());
    // Tags that the player types appear as plain letters.
    _label->SetRich(false);
    _label->SetWraps(_lines != InputLines::Single);
    _label->SetText(std::move(text));
}

int InputField::CharacterAt(Vec2 screenPoint) const {
    const std::optional<Vec2> point = View::Main().ToLocal(_label->Owner(), screenPoint);
    // If the point can't be converted, the caret stays where it is.
    return point ? _label->GetLayout().CaretAt(*point) : _text.Caret();
}

int InputField::TappedCharacter(Vec2 screenPoint) const {
    const std::optional<Vec2> point = View::Main().ToLocal(_label->Owner(), screenPoint);
    if (!point) return _text.Caret();
    const TextLayout& layout = _label->GetLayout();
    const TextLayout::Line& line = layout.LineAt(point->y);
    // A left-aligned text is at the left edge even in Hebrew and Arabic, which begin at the right. Players
    // who want to continue writing tap the free space to the right of the last line, so the caret goes to the
    // end there. Closer to the line, the tap is meant for its beginning.
    const bool isInFreeSpace = FractionBefore(_label->TextAlign()).x == 0 &&
                               &line == &layout.Lines().back() &&
                               point->x > line.rect.Max().x + line.rect.size.y;
    // If the last line ends at x = 200 and is 40 high, a tap at 250 is in the free space, but one
    // at 230 isn't.
    return line.rightToLeft && isInFreeSpace ? _text.CharacterCount() : layout.CaretAt(*point);
}

Rect InputField::CaretMark() const {
    Rect mark = _label->GetLayout().Caret(_text.Caret());
    mark.size.x = CARET_WIDTH;
    // A wrapped line can fill the whole width and leave no space for the caret.
    if (_lines != InputLines::Single)
        mark.position.x = std::min(mark.position.x, _label->Owner().Rect().Max().x - CARET_WIDTH);
    return mark;
}

void InputField::ScrollToCaret() {
    Node& node = _label->Owner();
    const Node* const window = node.Parent();
    if (!window) return;
    const TextLayout& layout = _label->GetLayout();
    const Matrix toWindow = window->ToWorld().Inverse() * node.ToWorld();
    const Rect caret = CaretMark();
    const Vec2 caretMin = toWindow.Point(caret.Min());
    const Vec2 caretMax = toWindow.Point(caret.Max());
    // Starting with the caret makes it part of the extent, so it gets room even after the last
    // letter or in an empty text.
    Vec2 textMin = caretMin;
    Vec2 textMax = caretMax;
    for (const TextLayout::Line& line : layout.Lines()) {
        const Vec2 min = toWindow.Point(line.rect.Min());
        const Vec2 max = toWindow.Point(line.rect.Max());
        textMin = {std::min(textMin.x, min.x), std::min(textMin.y, min.y)};
        textMax = {std::max(textMax.x, max.x), std::max(textMax.y, max.y)};
    }

    const Rect view = window->Rect();
    Vec2 way;
    for (const int axis : {0, 1}) {
        const float first = view.Min()[axis];
        const float last = view.Max()[axis];
        if (textMax[axis] - textMin[axis] <= last - first) {
            // Text that fits needs no scrolling, so all earlier movement is undone.
            way[axis] = -_scroll[axis];
            continue;
        }
        if (caretMin[axis] < first) way[axis] = first - caretMin[axis];
        if (caretMax[axis] > last) way[axis] = last - caretMax[axis];
        const bool isAtStart = caretMin[axis] + way[axis] < first + (last - first) / 8;
        // In a window from 0 to 400, a caret at 30 after Backspace is within the first eighth (50)
        // and is moved by 170 to the middle.
        if (axis == 0 && _lastKeyWasBackspace && isAtStart) way[axis] = (first + last) / 2 - caretMin[axis];
        // Keeps gaps from opening at either end of the text. The lower bound can't exceed the
        // upper one, because the text is longer than the window here.
        way[axis] = std::clamp(way[axis], last - textMax[axis], first - textMin[axis]);
    }
    _lastKeyWasBackspace = false;
    if (way == Vec2()) return;
    _scroll += way;
    node.SetAnchoredPosition(node.AnchoredPosition() + way);
}

void InputField::AddMarks() {
    Node& text = _label->Owner();
    if (!text.Parent()) return;
    Node& node = text.Parent()->AddChild("Marks");
    // Draw the marks behind the letters.
    node.SetSiblingIndex(text.SiblingIndex());
    _marks = &node.Add<InputMarks>();
}

void InputField::UpdateMarks() {
    if (!_marks) return;
    const Node& text = _label->Owner();
    Node& node = _marks->Owner();
    // The marks use the coordinates of the label's layout, so both nodes need the same transform
    // and rectangle.
    if (node.ToWorld() != text.ToWorld() || node.Rect() != text.Rect()) node.CopyTransform(text);

    const TextLayout& layout = _label->GetLayout();
    std::vector<InputMarks::Mark> marks;
    const auto [first, end] = _text.Selection();
    for (const Rect& rect : layout.RangeRects(first, end)) marks.push_back({rect, _selectionColor});
    if (_finished) {
        const auto [start, replaced] = _finished->Selection();
        // Finds the end of the unfinished part from the change in length. If it replaces 2 to 4 in
        // a text of 5 characters and the text now has 6, it ends at 6 - 5 + 4 = 5.
        const int unfinishedEnd = _text.CharacterCount() - _finished->CharacterCount() + replaced;
        for (Rect rect : layout.RangeRects(start, unfinishedEnd)) {
            rect.size.y = UNDERLINE_HEIGHT;
            marks.push_back({rect, _caretColor});
        }
    }
    if (IsCaretOn()) marks.push_back({CaretMark(), _caretColor});
    _marks->SetMarks(std::move(marks));
}

bool InputField::IsCaretOn() {
    const double now = GetEngine().GetClock().RealTime();
    // Don't blink while the caret is moving.
    if (std::exchange(_blinkCaret, _text.Caret()) != _text.Caret()) _blinkStart = now;
    const double blinks = (now - _blinkStart) * _caretBlinkRate;
    // The caret shows during the first half of each cycle. At a rate of 0.85, it is visible for
    // about 0.59 seconds after a move and then hidden for as long.
    return blinks - std::floor(blinks) < 0.5;
}

}  // namespace engine
