/*
 * Edits a text by character positions while storing it as bytes. _offsets connects the two and has
 * to be computed again after each change of _text, before positions are clamped or converted.
 * Positions outside the text move to its nearest end.
 */
#include "engine/canvas/EditableText.h"

#include "engine/render/text/TextCharacters.h"

namespace engine {

void EditableText::SetText(std::string text) {
    _text = std::move(text);
    _offsets = CharacterOffsets(_text);
    Select(_anchor, _caret);
}

void EditableText::SetCaret(int caret) {
    _caret = Clamp(caret);
}

void EditableText::SetAnchor(int anchor) {
    _anchor = Clamp(anchor);
}

void EditableText::Select(int anchor, int caret) {
    SetAnchor(anchor);
    SetCaret(caret);
}

std::string_view EditableText::Between(int first, int end) const {
    return std::string_view(_text).substr(ByteAt(first), ByteAt(end) - ByteAt(first));
}

// Past the end, the last character counts. In "ab", two spaces, "cd", position 3 gives the blanks
// 2 to 4, and position 6 gives the word 4 to 6.
std::pair<int, int> EditableText::WordAt(int character) const {
    if (CharacterCount() == 0) return {0, 0};
    const auto isBlank = [this](int c) {
        const std::string_view text = Between(c, c + 1);
        return text == " " || text == "\n";
    };
    int first = std::min(Clamp(character), CharacterCount() - 1);
    const bool isInBlanks = isBlank(first);
    int end = first + 1;
    while (first > 0 && isBlank(first - 1) == isInBlanks) --first;
    while (end < CharacterCount() && isBlank(end) == isInBlanks) ++end;
    return {first, end};
}

void EditableText::Replace(std::string_view text) {
    const auto [first, end] = Selection();
    const std::size_t start = ByteAt(first);
    // Copied first, since `text` may be a view into _text, such as SelectedText().
    const std::string inserted(text);
    _text.replace(start, ByteAt(end) - start, inserted);
    _offsets = CharacterOffsets(_text);
    // The inserted text may have combined with its neighbours into one character.
    const int caret = CharacterAt(start + inserted.size());
    Select(caret, caret);
}

std::size_t EditableText::ByteAt(int character) const {
    return _offsets[static_cast<std::size_t>(Clamp(character))];
}

int EditableText::CharacterAt(std::size_t byte) const {
    // With offsets 0, 1 and 4, byte 2 lies within character 1 and gives 2.
    return Clamp(static_cast<int>(std::ranges::lower_bound(_offsets, byte) - _offsets.begin()));
}

int EditableText::Clamp(int character) const {
    return std::clamp(character, 0, CharacterCount());
}

}  // namespace engine
