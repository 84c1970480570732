#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/render/text/FontBook.h"
#include "engine/render/text/RichText.h"

struct hb_buffer_t;
struct UBiDi;

namespace engine {

/// A glyph and its position relative to the left end of its character on the baseline. y points up, and
/// lengths are fractions of the font size.
struct ShapedGlyph {
    const Font* font;
    std::uint16_t glyph;
    Vec2 offset;
};

struct ShapedCharacter {
    /// The position in the text, in UTF-16 units.
    std::uint32_t start = 0;
    std::uint32_t span = 0;
    std::uint32_t firstGlyph = 0;
    std::uint32_t glyphCount = 0;
    float advance = 0;
    /// How deeply writing directions are nested at this character. Odd levels run from right to left.
    /// `paragraph` is the outermost level.
    std::uint8_t level = 0;
    std::uint8_t paragraph = 0;
    bool isSpace = false;
    bool isNewLine = false;
    bool isSprite = false;
    bool mayStartLine = false;

    bool IsRightToLeft() const { return level % 2 == 1; }
};

/// A text converted to glyphs, in reading order and for any font size.
struct ShapedText {
    RichText source;
    std::vector<ShapedCharacter> characters;
    std::vector<ShapedGlyph> glyphs;
    float ascent = 0;
    float descent = 0;
};

/// Chooses the fonts and glyphs for a text. Handles joined letters, combining marks and writing directions.
class TextShaper {
public:
    explicit TextShaper(FontBook& fonts);
    ~TextShaper();

    void Shape(RichText text, std::string_view face, float letterSpacing, ShapedText& out);
    /// Appends "…" to the text, in the format of the character with the index `like`.
    void AppendEllipsis(ShapedText& text, std::string_view face, std::uint32_t like);

private:
    struct Run;
    struct CloseBuffer {
        void operator()(hb_buffer_t* buffer) const;
    };
    struct CloseBidi {
        void operator()(UBiDi* bidi) const;
    };

    void SplitCharacters(ShapedText& text);
    void FindDirections(ShapedText& text);
    void ShapeFrom(ShapedText& text, std::uint32_t first, std::string_view face, float letterSpacing);
    void ShapeRun(const Run& run, ShapedText& text);

    FontBook& _fonts;
    std::unique_ptr<hb_buffer_t, CloseBuffer> _buffer;
    std::unique_ptr<UBiDi, CloseBidi> _bidi;
    std::vector<std::uint32_t> _starts;
};

}  // namespace engine
