#pragma once

#include <optional>
#include <vector>

#include "engine/render/text/TextShaper.h"
#include "engine/render/text/TextStyle.h"

namespace engine {

/// A line as a range of characters.
struct TextLine {
    std::uint32_t first = 0;
    std::uint32_t end = 0;
    /// Behind it come a line feed, spaces that hang over the edge, or what was cut off.
    std::uint32_t visibleEnd = 0;
    float width = 0;
    float height = 0;
    /// The character that stands for what was cut off.
    std::optional<std::uint32_t> ellipsis;
};

/// Arranges a shaped text in lines, and finds the size at which it fits.
class LineBreaker {
public:
    LineBreaker(ShapedText& text, TextShaper& shaper, const TextStyle& style, const TextFlow& flow,
                Vec2 room);

    /// Goes down from the style's size in steps to the largest one that fits.
    void Shrink(float step);
    /// Removes what reaches out of the room, when the flow says so.
    void Cut();
    /// Makes the lines of a centred text about equally long, so that no word stands alone on the last one.
    void Balance();

    const ShapedText& Text() const { return _text; }
    const std::vector<TextLine>& Lines() const { return _lines; }
    bool IsCut() const { return _cut; }
    Vec2 Extent() const;
    /// The size of untagged letters.
    float Size() const { return _size; }
    float SizeOf(std::uint32_t character) const;
    float AdvanceOf(std::uint32_t character) const;
    /// From one line's top to the next.
    float PitchOf(const TextLine& line) const { return line.height * _style.lineSpacing; }

private:
    void Break(float size) { Break(size, _room.x); }
    void Break(float size, float room);
    /// Blanks at its end that find no room hang over the edge.
    void AddLine(std::uint32_t first, std::uint32_t end, float room);
    bool MayReachOut() const {
        return _flow.overflow == TextOverflow::Overflow && _flow.minSize <= 0 && _flow.maxLines <= 0;
    }
    bool Fits() const;
    void CutLine(TextLine& line);

    ShapedText& _text;
    TextShaper& _shaper;
    const TextStyle& _style;
    const TextFlow& _flow;
    Vec2 _room;
    float _size = 0;
    bool _wordSplit = false;
    bool _breaksKnown = false;
    bool _cut = false;
    std::vector<TextLine> _lines;
};

}  // namespace engine
