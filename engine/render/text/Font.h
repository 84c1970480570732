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

/// How one glyph is drawn: everything that makes a picture of its own. Lengths are in quarter pixels.
struct GlyphShape {
    static constexpr int STEPS = 4;

    std::uint16_t glyph = 0;
    std::uint16_t size = 0;
    std::uint16_t outline = 0;
    std::uint16_t softness = 0;
    /// How far the glyph stands to the right of a whole pixel.
    std::uint8_t shift = 0;
    bool slanted = false;

    bool operator==(const GlyphShape&) const = default;
};

/// A drawn glyph and its box around the pen in pixels, y down. The picture may be smaller than the box.
struct GlyphPicture {
    Pixels pixels;
    float left = 0;
    float top = 0;
    float width = 0;
    float height = 0;
};

/// One font file. Lengths are in parts of the font size.
class Font {
public:
    /// Answers null when the file cannot be read as a font.
    static std::unique_ptr<Font> Open(FT_LibraryRec_* library, const std::filesystem::path& path);
    ~Font();

    bool Has(char32_t codePoint) const;
    /// Whether the glyphs bring their own colours, as emoji do.
    bool IsColored() const { return _colored; }
    /// A line reaches from here above the baseline to Descent() below it; capitals stand in its middle.
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; }

    /// For shaping; positions come in parts of `UnitsPerSize`.
    hb_font_t* Shaper() const { return _shaper; }
    float UnitsPerSize() const { return _unitsPerSize; }

    /// An invisible glyph gives an empty picture.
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
