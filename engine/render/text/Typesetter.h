#pragma once

#include <limits>

#include "engine/render/text/FontBook.h"
#include "engine/render/text/TextLayout.h"
#include "engine/render/text/TextPlacer.h"
#include "engine/render/text/TextShaper.h"

namespace engine {

/// Measures texts and lays them out. One serves the whole program, on the main thread.
class Typesetter {
public:
    static constexpr float UNLIMITED = std::numeric_limits<float>::infinity();

    explicit Typesetter(AtlasPages& pages,
                        std::vector<std::filesystem::path> fontFolders = FontBook::SystemFolders());

    /// Finds the pictures of <sprite> tags; those it does not know show as written.
    void SetSpriteLookup(SpriteLookup lookup);

    /// The room a text wants in the style's own size when it may be `width` wide.
    Vec2 Measure(std::string_view text, const TextStyle& style, const TextFlow& flow,
                 float width = UNLIMITED);

    /// `pixelsPerUnit` is the scale at which the text is usually seen: letters are drawn for it.
    TextLayout Layout(std::string_view text, const TextStyle& style, const TextFlow& flow, const Rect& area,
                      float pixelsPerUnit);

private:
    void Shape(std::string_view text, const TextStyle& style, const TextFlow& flow);

    FontBook _fonts;
    TextShaper _shaper;
    TextPlacer _placer;
    SpriteLookup _sprites;
    /// Kept between calls for its memory.
    ShapedText _text;
};

}  // namespace engine
