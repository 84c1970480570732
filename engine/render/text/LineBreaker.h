#pragma once

#include <optional>
#include <vector>

#include "engine/render/text/TextShaper.h"
#include "engine/render/text/TextStyle.h"

namespace engine {

/// A line of text, as a range of characters.
struct TextLine {
    std::uint32_t first = 0;
    std::uint32_t end = 0;
    /// The end of the visible characters. After it there can be a line feed, spaces that don't count towards
    /// the width, or text that was cut off.
    std::uint32_t visibleEnd = 0;
    float width = 0;
    float height = 0;
    /// The "…" that replaces text that was cut off, as an index into the text's characters.
    std::optional<std::uint32_t> ellipsis;
};

/// Breaks a shaped text into lines, and finds the size at which it fits.
class LineBreaker {
public:
    LineBreaker(ShapedText& text, TextShaper& shaper, const TextStyle& style, const TextFlow& flow,
                Vec2 room);

    /// If the flow allows smaller text, chooses the largest size that fits, in steps of `step` below the
    /// style's own size. If none fits, chooses the smallest allowed size.
    void Shrink(float step);
    /// Cuts off text that doesn't fit into the area or has too many lines, unless the flow allows it to
    /// overflow. At least one line remains.
    void Cut();
    /// Makes the lines of a centred text about equally long, to avoid a single word in the last line. Does
    /// nothing if the text was cut off or a word had to be split.
    void Balance();

    const ShapedText& Text() const { return _text; }
    const std::vector<TextLine>& Lines() const { return _lines; }
    bool IsCut() const { return _cut; }
    Vec2 Extent() const;
    /// The font size of text without size tags.
    float Size() const { return _size; }
    float SizeOf(std::uint32_t character) const;
    float AdvanceOf(std::uint32_t character) const;
    /// From the top of this line to the top of the next.
    float DistanceToNextLine(const TextLine& line) const { return line.height * _style.lineSpacing; }

private:
    void Break(float size) { Break(size, _room.x); }
    void Break(float size, float room);
    /// Spaces at the end of the line that don't fit into `room` hang over the edge and don't count towards
    /// the line's width.
    void AddLine(std::uint32_t first, std::uint32_t end, float room);
    bool MayOverflow() const {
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
