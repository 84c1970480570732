#pragma once

#include <limits>

#include "engine/render/text/FontBook.h"
#include "engine/render/text/TextLayout.h"
#include "engine/render/text/TextPlacer.h"
#include "engine/render/text/TextShaper.h"

namespace engine {

/// Measures texts and lays them out. The whole program uses one typesetter, on the main thread only.
class Typesetter {
public:
    static constexpr float UNLIMITED = std::numeric_limits<float>::infinity();

    explicit Typesetter(AtlasPages& pages,
                        std::vector<std::filesystem::path> fontFolders = FontBook::SystemFolders());

    /// Sets the function that finds the pictures of <sprite> tags. If it returns null, the tag is shown as
    /// written.
    void SetSpriteLookup(SpriteLookup lookup);

    /// Returns the size of a text at the style's own font size. Lines wrap at `width` if the flow allows it.
    Vec2 Measure(std::string_view text, const TextStyle& style, const TextFlow& flow,
                 float width = UNLIMITED);

    /// Arranges a text in `area`. `pixelsPerUnit` is the scale at which the text is usually shown, and
    /// letters are drawn for this scale.
    TextLayout Layout(std::string_view text, const TextStyle& style, const TextFlow& flow, const Rect& area,
                      float pixelsPerUnit);

private:
    void Shape(std::string_view text, const TextStyle& style, const TextFlow& flow);

    FontBook _fonts;
    TextShaper _shaper;
    TextPlacer _placer;
    SpriteLookup _sprites;
    /// Kept between calls to reuse its memory.
    ShapedText _text;
};

}  // namespace engine
