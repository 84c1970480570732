#include "engine/render/text/LineBreaker.h"

#include <limits>

#include "engine/render/text/TextCharacters.h"

namespace engine {
namespace {

/// Added to the available space, so that a text fits into exactly the width that was measured for it.
constexpr float TOLERANCE = 0.01f;

constexpr float MIN_SIZE = 1;
constexpr float MAX_SIZE = 500;

void MarkBreaks(ShapedText& text) {
    std::vector<std::uint32_t> breaks;
    FindLineBreaks(text.source.text, breaks);
    auto next = breaks.begin();
    for (ShapedCharacter& character : text.characters) {
        while (next != breaks.end() && *next < character.start) ++next;
        character.mayStartLine = next != breaks.end() && *next == character.start;
    }
}

}  // namespace

LineBreaker::LineBreaker(ShapedText& text, TextShaper& shaper, const TextStyle& style, const TextFlow& flow,
                         Vec2 room)
    : _text(text), _shaper(shaper), _style(style), _flow(flow), _room(room + Vec2{TOLERANCE, TOLERANCE}) {
    Break(style.size);
}

void LineBreaker::Shrink(float step) {
    if (_flow.minSize <= 0 || _flow.minSize >= _style.size || Fits()) return;
    const auto sizeAfter = [&](int steps) {
        return std::max(_style.size - static_cast<float>(steps) * step, _flow.minSize);
    };
    int tooLarge = 0;
    int enough = static_cast<int>(std::ceil((_style.size - _flow.minSize) / step));
    while (enough - tooLarge > 1) {
        const int middle = (tooLarge + enough) / 2;
        Break(sizeAfter(middle));
        (Fits() ? enough : tooLarge) = middle;
    }
    Break(sizeAfter(enough));
}

void LineBreaker::Cut() {
    if (MayOverflow()) return;
    std::size_t kept = 0;
    for (float bottom = 0; kept < _lines.size() && bottom + _lines[kept].height <= _room.y; ++kept)
        bottom += DistanceToNextLine(_lines[kept]);
    if (_flow.maxLines > 0) kept = std::min(kept, static_cast<std::size_t>(_flow.maxLines));
    kept = std::max<std::size_t>(kept, 1);
    const bool linesLost = kept < _lines.size();
    const std::uint32_t end = _lines.back().end;
    _lines.resize(kept);
    _lines.back().end = end;

    _cut = linesLost;
    for (TextLine& line : _lines) {
        const bool isLast = &line == &_lines.back();
        if (line.width <= _room.x && !(isLast && linesLost)) continue;
        CutLine(line);
        _cut = true;
    }
}

void LineBreaker::Balance() {
    if (_flow.horizontal != HorizontalAlign::Center || _lines.size() < 2 || _cut || _wordSplit) return;
    const std::size_t count = _lines.size();
    float tooNarrow = 0;
    float enough = Extent().x + TOLERANCE;
    while (enough - tooNarrow > 1) {
        const float middle = (tooNarrow + enough) / 2;
        Break(_size, middle);
        (_lines.size() == count && !_wordSplit ? enough : tooNarrow) = middle;
    }
    Break(_size, enough);
}

Vec2 LineBreaker::Extent() const {
    Vec2 extent;
    for (const TextLine& line : _lines) {
        extent.x = std::max(extent.x, line.width);
        extent.y += &line == &_lines.back() ? line.height : DistanceToNextLine(line);
    }
    return extent;
}

float LineBreaker::SizeOf(std::uint32_t character) const {
    const TextFormat& format = _text.source.spans[_text.characters[character].span].format;
    return std::clamp(_size * format.sizeFactor + format.sizeOffset, MIN_SIZE, MAX_SIZE);
}

float LineBreaker::AdvanceOf(std::uint32_t character) const {
    return _text.characters[character].advance * SizeOf(character);
}

void LineBreaker::Break(float size, float room) {
    _size = size;
    _lines.clear();
    _wordSplit = false;
    // If lines can have any length, spaces at their end count towards their width, so that the caret moves
    // along with them.
    const bool isEndless = !_flow.wrap && MayOverflow();
    const float roomForBlanks = isEndless ? std::numeric_limits<float>::infinity() : room;
    const auto count = static_cast<std::uint32_t>(_text.characters.size());
    std::uint32_t first = 0;
    std::uint32_t lastBreak = 0;
    float width = 0;
    for (std::uint32_t i = 0; i < count; ++i) {
        const ShapedCharacter& character = _text.characters[i];
        if (character.isNewLine) {
            AddLine(first, i + 1, roomForBlanks);
            first = lastBreak = i + 1;
            width = 0;
            continue;
        }
        width += AdvanceOf(i);
        if (!_flow.wrap || width <= room || character.isSpace || i == first) continue;

        if (!_breaksKnown) MarkBreaks(_text);
        _breaksKnown = true;
        lastBreak = i;
        while (lastBreak > first && !_text.characters[lastBreak].mayStartLine) --lastBreak;
        if (lastBreak == first) {
            _wordSplit = true;
            lastBreak = i;
        }
        AddLine(first, lastBreak, 0);
        first = lastBreak;
        width = 0;
        i = first - 1;
    }
    AddLine(first, count, roomForBlanks);
}

void LineBreaker::AddLine(std::uint32_t first, std::uint32_t end, float room) {
    TextLine line{first, end, end};
    float size = first < end ? 0 : std::clamp(_size, MIN_SIZE, MAX_SIZE);
    for (std::uint32_t i = first; i < end; ++i) {
        size = std::max(size, SizeOf(i));
        line.width += AdvanceOf(i);
    }
    line.height = size * (_text.ascent + _text.descent);

    const auto hangs = [&](const ShapedCharacter& character) {
        return character.isNewLine || (character.isSpace && line.width > room);
    };
    while (line.visibleEnd > first && hangs(_text.characters[line.visibleEnd - 1]))
        line.width -= AdvanceOf(--line.visibleEnd);
    _lines.push_back(line);
}

bool LineBreaker::Fits() const {
    const Vec2 extent = Extent();
    return !_wordSplit && extent.x <= _room.x && extent.y <= _room.y;
}

void LineBreaker::CutLine(TextLine& line) {
    float room = _room.x;
    const bool dotted = _flow.overflow != TextOverflow::Truncate;
    if (dotted) {
        line.ellipsis = static_cast<std::uint32_t>(_text.characters.size());
        const std::uint32_t like = line.visibleEnd > line.first ? line.visibleEnd - 1 : line.first;
        _shaper.AppendEllipsis(_text, _style.face, like);
        room -= AdvanceOf(*line.ellipsis);
    }
    const auto isTooLong = [&] {
        return line.width > room || (dotted && _text.characters[line.visibleEnd - 1].isSpace);
    };
    while (line.visibleEnd > line.first && isTooLong()) line.width -= AdvanceOf(--line.visibleEnd);
    if (dotted) line.width += AdvanceOf(*line.ellipsis);
}

}  // namespace engine
