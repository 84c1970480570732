#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>

#include "engine/render/Pixels.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct hb_blob_t;
struct hb_font_t;

namespace engine {

/// A glyph with its size and effects. Each different shape is drawn as a separate picture. Lengths are in
/// quarter pixels.
struct GlyphShape {
    static constexpr int STEPS = 4;

    std::uint16_t glyph = 0;
    std::uint16_t size = 0;
    std::uint16_t outline = 0;
    /// How far the glyph is to the right of a whole pixel.
    std::uint8_t shift = 0;
    bool slanted = false;

    bool operator==(const GlyphShape&) const = default;
};

/// A drawn glyph and its rectangle relative to the pen, the point on the baseline where the glyph starts. In
/// pixels, with y pointing down. If the picture is smaller than the rectangle, it is stretched.
struct GlyphPicture {
    Pixels pixels;
    float left = 0;
    float top = 0;
    float width = 0;
    float height = 0;
};

/// A font file. Lengths are fractions of the font size.
class Font {
public:
    /// Returns null if the file can't be read as a font.
    static std::unique_ptr<Font> Open(FT_LibraryRec_* library, const std::filesystem::path& path);
    ~Font();

    bool Has(char32_t codePoint) const;
    /// Whether the glyphs are pictures with their own colours, as emoji are.
    bool IsColored() const { return _colored; }
    /// The height of a line above the baseline. `Descent` is the part below it. Capitals are in the middle of
    /// the line.
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; }

    /// The font for the text shaper. Its positions are in font units, and `UnitsPerSize` of them make up the
    /// font size.
    hb_font_t* Shaper() const { return _shaper; }
    float UnitsPerSize() const { return _unitsPerSize; }

    /// Returns an empty picture for an invisible glyph.
    GlyphPicture Draw(const GlyphShape& shape) const;

private:
    Font(hb_blob_t* file, FT_FaceRec_* face);

    GlyphPicture DrawOutline(const GlyphShape& shape) const;
    GlyphPicture DrawColored(const GlyphShape& shape) const;

    hb_blob_t* _file;
    FT_FaceRec_* _face;
    hb_font_t* _shaper;
    bool _colored;
    float _unitsPerSize;
    float _ascent;
    float _descent;
};

}  // namespace engine
