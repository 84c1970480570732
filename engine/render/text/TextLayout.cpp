/*
 * Turns a finished layout into vertices, and answers where its links, ranges and carets are. Quads
 * are measured in pixels, to the right and down from `_upperLeft`, while lines and characters are
 * in units with y pointing up. `_pixelsPerUnit` converts between the two. Emit takes its colours
 * from Ink::Resolve, by way of ShadesOf if the paint has a gradient. The other methods combine the
 * horizontal edges in `_characters` with the vertical ones in `_lines`, which must contain at
 * least one line.
 */
#include "engine/render/text/TextLayout.h"

namespace engine {
namespace {

/// The largest difference in scale at which letters are still aligned to whole pixels. With a larger one, the
/// last letters of a long line would be in the wrong place.
constexpr float SCALE_TOLERANCE = 1e-4f;

bool IsNear(Vec2 a, Vec2 b) {
    return std::abs(a.x - b.x) < SCALE_TOLERANCE && std::abs(a.y - b.y) < SCALE_TOLERANCE;
}

// Rounds halves up for negative numbers, too: -0.5 becomes 0, where std::round would give -1. A
// text that moves across zero therefore advances in even steps.
Vec2 Rounded(Vec2 v) {
    return {std::floor(v.x + 0.5f), std::floor(v.y + 0.5f)};
}

}  // namespace

// Lines run from top to bottom, so the first one whose lower edge isn't above `y` is the right
// one. A point above the text gives the first line, and one below it the last.
const TextLayout::Line& TextLayout::LineAt(float y) const {
    const auto line = std::ranges::find_if(_lines, [y](const Line& one) { return y >= one.rect.position.y; });
    return line == _lines.end() ? _lines.back() : *line;
}

void TextLayout::Emit(const Run& run, const Matrix& toPixels, const TextPaint& paint,
                      std::vector<Vertex>& out) const {
    // The steps in the target for one pixel of the layout. `down` is negated because the quads
    // count downwards.
    Vec2 right = toPixels.x / _pixelsPerUnit;
    Vec2 down = -toPixels.y / _pixelsPerUnit;
    Vec2 origin = toPixels.Point(_upperLeft);
    // Letters are drawn for whole pixels, so a text at its normal scale is aligned to them. A rotating or
    // zooming text would tremble if it were aligned, too.
    if (IsNear(right, {1, 0}) && IsNear(down, {0, 1})) {
        // Within the tolerance, this moves a letter 1000 pixels along the line by less than 0.1
        // pixels.
        right = {1, 0};
        down = {0, 1};
        origin = Rounded(origin);
    }

    const int visible = paint.visibleCharacters < 0 ? CharacterCount() : paint.visibleCharacters;
    out.reserve(out.size() + run.count * 4);
    constexpr std::uint32_t NONE = ~0u;
    const bool hasGradient = paint.shade != Color();
    // No quad has this value, so the first one always resolves its colour. After that, neighbours
    // with the same ink share the result.
    std::uint32_t ink = NONE;
    Color32 upper;
    Color32 lower;
    for (const Quad& quad : std::span(_quads).subspan(run.first, run.count)) {
        // With a limit of 3, characters 0 to 2 are drawn. The loop goes on after a hidden one, so
        // it doesn't depend on the order of the quads.
        if (quad.character >= visible) continue;
        if (quad.ink != ink) {
            ink = quad.ink;
            upper = lower = _inks[ink].Resolve(paint);
        }
        if (hasGradient) std::tie(upper, lower) = ShadesOf(quad, paint);
        const Vec2 upperLeft = origin + right * quad.min.x + down * quad.min.y;
        const Vec2 width = right * (quad.max.x - quad.min.x);
        const Vec2 height = down * (quad.max.y - quad.min.y);
        out.push_back({upperLeft, upper, quad.uvMin});
        out.push_back({upperLeft + width, upper, {quad.uvMax.x, quad.uvMin.y}});
        out.push_back({upperLeft + width + height, lower, quad.uvMax});
        out.push_back({upperLeft + height, lower, {quad.uvMin.x, quad.uvMax.y}});
    }
}

// The whole height of the line counts as part of the link, not just the letters. The result points
// into `_links` and is null if there is no link at the point.
const std::string* TextLayout::LinkAt(Vec2 point) const {
    for (const Character& character : _characters) {
        if (character.link < 0) continue;
        const Rect& line = _lines[static_cast<std::size_t>(character.line)].rect;
        const Rect box{{character.left, line.position.y}, {character.right - character.left, line.size.y}};
        if (box.Contains(point)) return &_links[static_cast<std::size_t>(character.link)];
    }
    return nullptr;
}

std::vector<Rect> TextLayout::LinkRects(std::string_view id) const {
    // Compares the names and not the indices, so several links with the same id are all found.
    return RectsOf(0, CharacterCount(), [&](const Character& character) {
        return character.link >= 0 && _links[static_cast<std::size_t>(character.link)] == id;
    });
}

std::vector<Rect> TextLayout::RangeRects(int firstCharacter, int endCharacter) const {
    return RectsOf(std::max(firstCharacter, 0), std::min(endCharacter, CharacterCount()),
                   [](const Character&) { return true; });
}

Rect TextLayout::Caret(int character) const {
    const auto mark = [](const Line& line, float x) {
        return Rect{{x, line.rect.position.y}, {0, line.rect.size.y}};
    };
    const Line& last = _lines.back();
    // After a final line feed, or in an empty text, the last line has no character to which the
    // caret could be attached.
    if (character >= CharacterCount() && last.firstCharacter == last.endCharacter)
        return mark(last, last.rect.position.x);
    const bool after = character >= CharacterCount();
    const int index = std::clamp(character, 0, CharacterCount() - 1);
    const Character& box = _characters[static_cast<std::size_t>(index)];
    // The caret is at the side where reading starts, or at the opposite side after the last
    // character. For right-to-left letters, these are the right and the left side.
    return mark(_lines[static_cast<std::size_t>(box.line)], after == box.rightToLeft ? box.left : box.right);
}

int TextLayout::CaretAt(Vec2 point) const {
    const Line& line = LineAt(point.y);
    // Except in the last line, the caret after a line's last character is shown in the next line.
    const int last = &line == &_lines.back() ? line.endCharacter : line.endCharacter - 1;
    for (int i = line.firstCharacter; i < line.endCharacter; ++i) {
        const Character& letter = _characters[static_cast<std::size_t>(i)];
        if (point.x < letter.left || point.x > letter.right) continue;
        // Compare the positions of the carets, not the halves of the letter: where the writing direction
        // changes, the caret for one side is shown elsewhere in the line.
        const auto distance = [&](int caret) { return std::abs(Caret(caret).position.x - point.x); };
        const int next = std::min(i + 1, last);
        return distance(next) < distance(i) ? next : i;
    }
    // The point is beside the letters, so the nearer end of the line is used. In a right-to-left
    // line, the left end is the last position.
    const bool isLeft = point.x < line.rect.Center().x;
    return isLeft != line.rightToLeft ? line.firstCharacter : last;
}

// Returns the colours at the upper and lower edge of a quad. The middle of the quad decides the
// line, because letters can reach beyond the edges of their own.
std::pair<Color32, Color32> TextLayout::ShadesOf(const Quad& quad, const TextPaint& paint) const {
    const auto heightOf = [&](float pixels) { return _upperLeft.y - pixels / _pixelsPerUnit; };
    const Rect& line = LineAt(heightOf((quad.min.y + quad.max.y) / 2)).rect;
    const auto colorAt = [&](float pixels) {
        return _inks[quad.ink].Resolve(paint, (line.Max().y - heightOf(pixels)) / line.size.y);
    };
    return {colorAt(quad.min.y), colorAt(quad.max.y)};
}

// Shadow, outline and edge take their colour from the paint and only the alpha from `own`. The
// tint applies to every source.
Color32 TextLayout::Ink::Resolve(const TextPaint& paint, float depth) const {
    switch (source) {
        case Source::Shadow:
            return Color32(paint.shadowColor * paint.tint * Color().WithAlpha(own.a));
        case Source::Outline:
            return Color32(paint.outlineColor * paint.tint * Color().WithAlpha(own.a));
        case Source::Edge:
            return Color32(paint.edgeColor * paint.tint * Color().WithAlpha(own.a));
        case Source::Letters:
            // The gradient changes only this source. If the shade equals `Color()`, each depth
            // gives the same colour, so Emit can do without ShadesOf.
            return Color32(paint.color * Color::Lerp({}, paint.shade, depth) * paint.tint *
                           Color().WithAlpha(own.a));
        case Source::Own:
            break;
    }
    return Color32(own * paint.tint);
}

// Collects one rect per unbroken stretch of matching characters in a line. A character that
// doesn't belong or has no width ends the stretch.
template <typename Predicate>
std::vector<Rect> TextLayout::RectsOf(int first, int end, Predicate belongs) const {
    std::vector<Rect> rects;
    const Character* previous = nullptr;
    for (int i = first; i < end; ++i) {
        const Character& character = _characters[static_cast<std::size_t>(i)];
        if (!belongs(character) || character.left == character.right) {
            previous = nullptr;
            continue;
        }
        const Rect& line = _lines[static_cast<std::size_t>(character.line)].rect;
        Rect box{{character.left, line.position.y}, {character.right - character.left, line.size.y}};
        // In right-to-left text, the next character is to the left, so both sides are compared.
        // `previous` is set only after a rect was added, so `rects.back()` exists here.
        const bool touches = previous && previous->line == character.line &&
                             (previous->right == character.left || previous->left == character.right);
        if (touches) {
            const Rect& before = rects.back();
            // Replaces the last rect with one that covers both: 0 to 10 and 10 to 18 become a
            // single rect of width 18.
            box.position.x = std::min(before.position.x, character.left);
            box.size.x += before.size.x;
            rects.pop_back();
        }
        rects.push_back(box);
        previous = &character;
    }
    return rects;
}

}  // namespace engine
