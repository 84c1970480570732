#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// A text with a caret and a selection. Positions are counted in characters as readers see them, not in bytes
/// or code points.
class EditableText {
public:
    const std::string& Text() const { return _text; }
    int CharacterCount() const { return static_cast<int>(_offsets.size()) - 1; }
    /// Keeps the caret and the selection where they are, as far as the new text is long enough.
    void SetText(std::string text);

    int Caret() const { return _caret; }
    /// The other end of the selection; equal to the caret if nothing is selected.
    int Anchor() const { return _anchor; }
    void SetCaret(int caret);
    void SetAnchor(int anchor);
    void Select(int anchor, int caret);

    /// The start and the end of the selection, in this order.
    std::pair<int, int> Selection() const { return std::minmax(_caret, _anchor); }
    bool HasSelection() const { return _caret != _anchor; }
    std::string_view SelectedText() const { return Between(Selection().first, Selection().second); }
    std::string_view Between(int first, int end) const;
    /// Returns the start and the end of the word, or of the whitespace, at this position.
    std::pair<int, int> WordAt(int character) const;

    /// Replaces the selection with `text` and puts the caret after it.
    void Replace(std::string_view text);

    /// Returns the byte offset at which a character begins.
    std::size_t ByteAt(int character) const;
    /// Returns the character that begins at this byte offset, or the next one after it.
    int CharacterAt(std::size_t byte) const;

private:
    int Clamp(int character) const;

    std::string _text;
    /// The byte offset of each character, then the length of the text.
    std::vector<std::size_t> _offsets{0};
    int _caret = 0;
    int _anchor = 0;
};

}  // namespace engine
