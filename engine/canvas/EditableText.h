#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// A text with a caret and a selection. Places are counted in characters as readers see them.
class EditableText {
public:
    const std::string& Text() const { return _text; }
    int CharacterCount() const { return static_cast<int>(_offsets.size()) - 1; }
    /// The caret keeps its place as far as the new text reaches.
    void SetText(std::string text);

    int Caret() const { return _caret; }
    /// The other end of the selection; at the caret when nothing is selected.
    int Anchor() const { return _anchor; }
    void SetCaret(int caret);
    void SetAnchor(int anchor);
    void Select(int anchor, int caret);

    /// First and end of what is selected.
    std::pair<int, int> Selection() const { return std::minmax(_caret, _anchor); }
    bool HasSelection() const { return _caret != _anchor; }
    std::string_view SelectedText() const { return Between(Selection().first, Selection().second); }
    std::string_view Between(int first, int end) const;
    /// The word or the blanks around a place.
    std::pair<int, int> WordAt(int character) const;

    /// Puts a text in the selection's place and the caret after it.
    void Replace(std::string_view text);

    /// The byte at which a character begins.
    std::size_t ByteAt(int character) const;
    /// The character that begins at a byte, or the next one after it.
    int CharacterAt(std::size_t byte) const;

private:
    int Clamp(int character) const;

    std::string _text;
    /// Where each character starts, and the text's length.
    std::vector<std::size_t> _offsets{0};
    int _caret = 0;
    int _anchor = 0;
};

}  // namespace engine
