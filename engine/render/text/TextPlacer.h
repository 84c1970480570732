#pragma once

#include <array>
#include <vector>

#include "engine/render/text/GlyphCache.h"
#include "engine/render/text/LineBreaker.h"
#include "engine/render/text/TextLayout.h"

namespace engine {

/// Turns broken lines into the rectangles that are drawn, aligned in their area.
class TextPlacer {
public:
    explicit TextPlacer(AtlasPages& pages);

    TextLayout Place(const LineBreaker& lines, const TextStyle& style, const TextFlow& flow, const Rect& area,
                     float pixelsPerUnit);

private:
    using Quad = TextLayout::Quad;
    using Source = TextLayout::Ink::Source;

    enum Layer { SHADOW, OUTLINE, LETTERS, LAYERS };

    /// What one text is placed with.
    struct Job {
        const LineBreaker& lines;
        const TextStyle& style;
        float pixelsPerUnit;
        TextLayout& layout;
    };

    /// A character's left end on the baseline in units from the area's upper-left corner, y down.
    struct Pen {
        float x;
        float baseline;
    };

    void PlaceLine(const Job& job, const TextLine& line, Pen pen);
    void OrderCharacters(const ShapedText& text, const TextLine& line);
    void AddGlyphs(const Job& job, std::uint32_t index, int counted, Pen pen);
    void AddSprite(const Job& job, std::uint32_t index, int counted, Pen pen);
    void AddStrokes(const Job& job, std::uint32_t index, int counted, Pen pen);
    /// Each stretch of text has one ink for each source, in the order of the sources.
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
