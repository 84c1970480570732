/*
 * Turns lines of shaped characters into textured rectangles grouped into few runs. Place aligns a
 * line, records it and hands it to PlaceLine, which walks its characters from left to right and
 * lets AddGlyphs, AddSprite and AddStrokes sort rectangles into `_layers` by depth. FillRuns then
 * empties the layers into the layout from back to front, grouped by texture. Rectangles to draw
 * are in pixels with y pointing down, while lines and characters use the area's coordinates with y
 * pointing up. `_layers` and `_order` are shared working memory, so a placer handles one text at a
 * time.
 */
#include "engine/render/text/TextPlacer.h"

#include <unicode/ubidi.h>

namespace engine {
namespace {

/// Heights relative to the baseline and the thickness of strokes in the main fonts, as fractions of the font
/// size. Negative heights are above the baseline.
constexpr float CAPITAL_MIDDLE = -0.36f;
constexpr float UNDERLINE = 0.11f;
constexpr float STRIKE = -0.28f;
constexpr float STROKE_WIDTH = 0.065f;

/// The farthest that a glyph may be from the baseline, as a fraction of the font size. Glyphs beyond it are
/// left out: combining marks that are piled up so far would cover other lines.
constexpr float FARTHEST_MARK = 0.75f;

/// The widest outline or shadow blur in pixels. Wider ones are mistakes and would fill the atlas pages.
constexpr float MAX_EFFECT = 64;

std::uint16_t InSteps(float pixels) {
    return static_cast<std::uint16_t>(std::lround(pixels * GlyphShape::STEPS));
}

/// Converts the width of an effect to quarter pixels. Any width above 0 gives at least one, so that the
/// effect doesn't vanish on small screens.
std::uint16_t EffectInSteps(float pixels) {
    return pixels <= 0 ? std::uint16_t{0} : std::max<std::uint16_t>(InSteps(std::min(pixels, MAX_EFFECT)), 1);
}

/// Returns the distance between the positions at which a letter can be drawn, in quarter pixels. Small
/// letters need a finer distance to look evenly spaced.
int PositionStep(float pixelSize) {
    // The fraction of a pixel at which a glyph stands is part of its shape, so coarser distances
    // mean fewer shapes for large letters: four at 20 pixels, two at 40 and one at 60.
    if (pixelSize <= 24) return 1;
    return pixelSize <= 48 ? 2 : GlyphShape::STEPS;
}

// With 100 units of room and 40 taken, the alignments 0, 1 and 2 give 0, 30 and 60. If more is
// taken than there is room, 1 and 2 give a negative start.
float AlignedStart(float room, float taken, int alignment) {
    return (room - taken) * 0.5f * static_cast<float>(alignment);
}

}  // namespace

TextPlacer::TextPlacer(AtlasPages& pages) : _pages(pages), _glyphs(pages) {}

TextLayout TextPlacer::Place(const LineBreaker& lines, const TextStyle& style, const TextFlow& flow,
                             const Rect& area, float pixelsPerUnit) {
    TextLayout layout;
    layout._upperLeft = {area.position.x, area.Max().y};
    layout._size = lines.Extent();
    layout._pixelsPerUnit = pixelsPerUnit;
    layout._fontSize = lines.Size();
    layout._cut = lines.IsCut();
    layout._links = lines.Text().source.links;
    layout._characters.resize(lines.Lines().back().end);
    layout._inks.reserve(lines.Text().source.spans.size() * SOURCES);
    for (const RichText::Span& span : lines.Text().source.spans) {
        const TextFormat& format = span.format;
        const Color faded{1, 1, 1, format.alpha};
        // The order of these five entries must match `Source`, because InkOf calculates the index:
        // the letters of span 2 use ink 2 * 5 + 3 = 13.
        layout._inks.push_back({Source::Shadow, faded});
        layout._inks.push_back({Source::Outline, faded});
        layout._inks.push_back({Source::Edge, faded});
        layout._inks.push_back(format.color ? TextLayout::Ink{Source::Own, *format.color * faded}
                                            : TextLayout::Ink{Source::Letters, faded});
        layout._inks.push_back({Source::Own, faded});
    }

    // If placing the previous text has failed, its rectangles are still here.
    for (std::vector<PlacedQuad>& quads : _layers) quads.clear();
    const Job job{lines, style, pixelsPerUnit, layout};
    float top = AlignedStart(area.size.y, layout._size.y, static_cast<int>(flow.vertical));
    for (const TextLine& line : lines.Lines()) {
        const ShapedText& text = lines.Text();
        // An empty line has no character to ask and counts as left-to-right.
        const bool rightToLeft = line.first < line.end && text.characters[line.first].paragraph % 2 == 1;
        // Left-aligned text that is read from right to left stays at the left edge of its area. Its lines are
        // aligned at their right ends, where they begin.
        const bool isTurned = flow.horizontal == HorizontalAlign::Left && rightToLeft;
        const float left = isTurned
                               ? layout._size.x - line.width
                               : AlignedStart(area.size.x, line.width, static_cast<int>(flow.horizontal));
        const Vec2 lowerLeft = layout._upperLeft + Vec2{left, -top - line.height};
        // The line has to be in the layout before PlaceLine runs, which takes the last index as
        // that of its line.
        layout._lines.push_back({{lowerLeft, {line.width, line.height}},
                                 static_cast<int>(line.first),
                                 static_cast<int>(line.end),
                                 rightToLeft});
        const float ascent = line.height * text.ascent / (text.ascent + text.descent);
        PlaceLine(job, line, {left, top + ascent});
        top += lines.DistanceToNextLine(line);
    }
    // The runs are made after the last line, so shadows and outlines lie behind the letters of
    // neighbouring lines, too.
    FillRuns(layout);
    return layout;
}

void TextPlacer::PlaceLine(const Job& job, const TextLine& line, Pen pen) {
    const ShapedText& text = job.lines.Text();
    const int lineIndex = static_cast<int>(job.layout._lines.size()) - 1;
    const float origin = job.layout._upperLeft.x;
    const float start = pen.x;
    OrderCharacters(text, line);
    for (const std::uint32_t index : _order) {
        const RichText::Span& span = text.source.spans[text.characters[index].span];
        const float right = pen.x + job.lines.AdvanceOf(index);
        const bool isEllipsis = index == line.ellipsis;
        // The ellipsis stands for the hidden text and is numbered like its first character: if
        // characters 0 to 9 are visible, its rectangles belong to 10.
        const int counted = static_cast<int>(isEllipsis ? line.visibleEnd : index);
        if (!isEllipsis)
            job.layout._characters[index] = {origin + pen.x, origin + right, lineIndex, span.format.link,
                                             text.characters[index].IsRightToLeft()};
        if (text.characters[index].isSprite)
            AddSprite(job, index, counted, pen);
        else
            AddGlyphs(job, index, counted, pen);
        if (span.format.underline || span.format.strike) AddStrokes(job, index, counted, pen);
        pen.x = right;
    }

    // Invisible characters are placed where the line ends in its reading direction.
    for (std::uint32_t i = line.visibleEnd; i < line.end; ++i) {
        const bool rightToLeft = text.characters[i].paragraph % 2 == 1;
        const float end = origin + (rightToLeft ? start : pen.x);
        job.layout._characters[i] = {end, end, lineIndex, TextFormat::NO_LINK, rightToLeft};
    }
}

void TextPlacer::OrderCharacters(const ShapedText& text, const TextLine& line) {
    _order.clear();
    for (std::uint32_t i = line.first; i < line.visibleEnd; ++i) _order.push_back(i);
    if (line.ellipsis) _order.push_back(*line.ellipsis);

    const auto levelOf = [&](std::uint32_t index) { return text.characters[index].level; };
    // If the levels are 0 throughout, reading order is already the order from left to right. An
    // empty line leaves here, too.
    if (std::ranges::all_of(_order, [&](std::uint32_t index) { return levelOf(index) == 0; })) return;
    std::vector<UBiDiLevel> levels;
    std::ranges::transform(_order, std::back_inserter(levels), levelOf);
    std::vector<std::int32_t> places(levels.size());
    // `places` receives the index in reading order for each position from the left. Levels 0 0 1 1
    // 1 give 0 1 4 3 2.
    ubidi_reorderVisual(levels.data(), static_cast<std::int32_t>(levels.size()), places.data());
    const std::vector<std::uint32_t> reading = _order;
    std::ranges::transform(places, _order.begin(),
                           [&](std::int32_t place) { return reading[static_cast<std::size_t>(place)]; });
}

void TextPlacer::AddGlyphs(const Job& job, std::uint32_t index, int counted, Pen pen) {
    const ShapedText& text = job.lines.Text();
    const ShapedCharacter& character = text.characters[index];
    const float size = job.lines.SizeOf(index) * job.pixelsPerUnit;
    const float scale = job.pixelsPerUnit;
    const float baseline = std::round(pen.baseline * scale);
    const float edge = std::round(job.style.edge * scale);
    const std::uint16_t outline = EffectInSteps(job.style.outline * scale);

    for (std::uint32_t i = 0; i < character.glyphCount; ++i) {
        const ShapedGlyph& glyph = text.glyphs[character.firstGlyph + i];
        if (std::abs(glyph.offset.y) > FARTHEST_MARK) continue;
        const bool colored = glyph.font->IsColored();
        const int positionStep = colored ? GlyphShape::STEPS : PositionStep(size);
        const float x = pen.x * scale + glyph.offset.x * size;
        // Rounds to a multiple of `positionStep`: x = 10.3 with a step of 2 gives 42 quarter
        // pixels, which is pixel 10 and a shift of 2.
        const int steps =
            static_cast<int>(std::floor(x * GlyphShape::STEPS / static_cast<float>(positionStep) + 0.5f)) *
            positionStep;
        // STEPS has to be a power of two for this mask. It also works left of the area: -1 quarter
        // pixel gives a shift of 3 at pixel -1.
        const int shift = steps & (GlyphShape::STEPS - 1);
        const Vec2 at{static_cast<float>((steps - shift) / GlyphShape::STEPS),
                      baseline - std::round(glyph.offset.y * size)};

        GlyphShape shape;
        shape.glyph = glyph.glyph;
        shape.size = std::max<std::uint16_t>(InSteps(size), GlyphShape::STEPS);
        shape.shift = static_cast<std::uint8_t>(shift);
        shape.slanted = !colored && text.source.spans[character.span].format.italic;
        // `shape` is captured by reference, so the order of the calls matters: letters and edge
        // are added before the outline is set, outline and shadow after it.
        const auto add = [&](Layer layer, Source source, Vec2 place) {
            const Glyph* const drawn = _glyphs.Find(*glyph.font, shape);
            if (!drawn) return;
            Add(layer, drawn->region.texture,
                {place + drawn->min, place + drawn->max, drawn->region.uvMin, drawn->region.uvMax, counted,
                 InkOf(character.span, source)});
        };
        add(LETTERS, colored ? Source::Own : Source::Letters, at);
        if (edge > 0 && !colored) add(EDGE, Source::Edge, at + Vec2{0, edge});
        shape.outline = colored ? std::uint16_t{0} : outline;
        if (shape.outline > 0) add(OUTLINE, Source::Outline, at);
        if (!job.style.shadow) continue;
        // Moving by whole pixels keeps the shift as it is, so the shadow uses the same shape as
        // the outline. y is negated because pixels count downwards.
        const Vec2 offset = job.style.shadowOffset * scale;
        add(SHADOW, Source::Shadow, at + Vec2{std::round(offset.x), -std::round(offset.y)});
    }
}

void TextPlacer::AddSprite(const Job& job, std::uint32_t index, int counted, Pen pen) {
    const std::uint32_t span = job.lines.Text().characters[index].span;
    const Sprite& sprite = *job.lines.Text().source.spans[span].format.sprite;
    const float width = job.lines.AdvanceOf(index);
    if (width <= 0 || !sprite.picture) return;
    const Vec2 size = Vec2{width, width * sprite.size.y / sprite.size.x} * job.pixelsPerUnit;
    const float middle = (pen.baseline + CAPITAL_MIDDLE * job.lines.SizeOf(index)) * job.pixelsPerUnit;
    const Vec2 min{std::round(pen.x * job.pixelsPerUnit), std::round(middle - size.y / 2)};
    const Vec2 max = min + Vec2{std::round(size.x), std::round(size.y)};
    const TextureRegion region = sprite.Region();
    // Add keeps the address of the texture. `region` ends with this method, but elements of a list
    // stay where they are when others are added.
    const TexturePtr& texture = job.layout._pictures.emplace_back(region.texture);
    Add(LETTERS, texture, {min, max, region.uvMin, region.uvMax, counted, InkOf(span, Source::Own)});
}

void TextPlacer::AddStrokes(const Job& job, std::uint32_t index, int counted, Pen pen) {
    const std::uint32_t span = job.lines.Text().characters[index].span;
    const TextFormat& format = job.lines.Text().source.spans[span].format;
    const float scale = job.pixelsPerUnit;
    const float size = job.lines.SizeOf(index) * scale;
    const float baseline = std::round(pen.baseline * scale);
    // Neighbouring characters calculate their common edge from the same pen position and round it
    // alike, so the pieces of a stroke under several letters meet without gaps.
    const float left = std::round(pen.x * scale);
    const float right = std::round((pen.x + job.lines.AdvanceOf(index)) * scale);
    const float height = std::max(1.0f, std::round(STROKE_WIDTH * size));
    const TexturePtr& page = _pages.FirstPage();
    const Vec2 white = _pages.WhiteTexel();

    const auto add = [&](float place) {
        const float top = baseline + std::round(place * size);
        const Vec2 grown = Vec2{1, 1} * std::round(job.style.outline * scale);
        const Vec2 min{left, top};
        const Vec2 max{right, top + height};
        Add(LETTERS, page, {min, max, white, white, counted, InkOf(span, Source::Letters)});
        if (job.style.outline > 0)
            Add(OUTLINE, page,
                {min - grown, max + grown, white, white, counted, InkOf(span, Source::Outline)});
    };
    if (format.underline) add(UNDERLINE);
    if (format.strike) add(STRIKE);
}

std::uint32_t TextPlacer::InkOf(std::uint32_t span, Source source) {
    return span * SOURCES + static_cast<std::uint32_t>(source);
}

// The texture is kept by address, so it must stay in place until FillRuns has copied it.
void TextPlacer::Add(Layer layer, const TexturePtr& texture, const Quad& quad) {
    _layers[layer].push_back({&texture, quad});
}

// Gathers the rectangles of a layer by texture. If they use textures A, B, A, B, two runs of two
// result.
void TextPlacer::FillRuns(TextLayout& layout) {
    std::size_t count = 0;
    for (const std::vector<PlacedQuad>& quads : _layers) count += quads.size();
    layout._quads.reserve(count);
    for (std::vector<PlacedQuad>& quads : _layers) {
        while (!quads.empty()) {
            const TexturePtr& texture = *quads.front().texture;
            const auto first = static_cast<std::uint32_t>(layout._quads.size());
            // A layer that starts with the texture of the previous run extends that run, so a text
            // on one page needs a single run.
            if (layout._runs.empty() || layout._runs.back().texture != texture)
                layout._runs.push_back({texture, first, 0});
            // The selection copies as it removes, from front to back, so rectangles with the same
            // texture keep their order. The front one matches its own texture, so the loop ends.
            std::erase_if(quads, [&](const PlacedQuad& placed) {
                if (*placed.texture != texture) return false;
                layout._quads.push_back(placed.quad);
                return true;
            });
            layout._runs.back().count += static_cast<std::uint32_t>(layout._quads.size()) - first;
        }
    }
}

}  // namespace engine
