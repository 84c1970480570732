#pragma once

#include <array>
#include <vector>

#include "engine/render/text/GlyphCache.h"
#include "engine/render/text/LineBreaker.h"
#include "engine/render/text/TextLayout.h"

namespace engine {

/// Creates the layout of a text that has been broken into lines: aligns them in their area and places all
/// rectangles to draw.
class TextPlacer {
public:
    explicit TextPlacer(AtlasPages& pages);

    TextLayout Place(const LineBreaker& lines, const TextStyle& style, const TextFlow& flow, const Rect& area,
                     float pixelsPerUnit);

private:
    using Quad = TextLayout::Quad;
    using Source = TextLayout::Ink::Source;

    enum Layer { SHADOW, OUTLINE, EDGE, LETTERS, LAYERS };

    /// The text that is being placed, and the layout that is filled.
    struct Job {
        const LineBreaker& lines;
        const TextStyle& style;
        float pixelsPerUnit;
        TextLayout& layout;
    };

    /// The left end of a character on the baseline, in units from the area's upper-left corner, with y
    /// pointing down.
    struct Pen {
        float x;
        float baseline;
    };

    void PlaceLine(const Job& job, const TextLine& line, Pen pen);
    void OrderCharacters(const ShapedText& text, const TextLine& line);
    void AddGlyphs(const Job& job, std::uint32_t index, int counted, Pen pen);
    void AddSprite(const Job& job, std::uint32_t index, int counted, Pen pen);
    void AddStrokes(const Job& job, std::uint32_t index, int counted, Pen pen);
    /// Each span of a text has one ink for each source, in the order of `Source`.
    static constexpr std::uint32_t SOURCES = 5;
    /// Returns the index of an ink.
    static std::uint32_t InkOf(std::uint32_t span, Source source);
    void Add(Layer layer, const TexturePtr& texture, const Quad& quad);
    void FillRuns(TextLayout& layout);

    struct PlacedQuad {
        const TexturePtr* texture;
        Quad quad;
    };

    AtlasPages& _pages;
    GlyphCache _glyphs;
    std::array<std::vector<PlacedQuad>, LAYERS> _layers;
    /// The characters of the current line from left to right.
    std::vector<std::uint32_t> _order;
};

}  // namespace engine
