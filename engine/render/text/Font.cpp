#include "engine/render/text/Font.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace engine {
namespace {

/// FreeType measures in 64ths of a pixel.
constexpr int FT_PIXEL = 64;
constexpr int FT_STEP = FT_PIXEL / GlyphShape::STEPS;
/// The width of the transparent border around each picture. It keeps the edges smooth when a glyph is rotated
/// or scaled.
constexpr int MARGIN = 1;
/// A matrix that slants letters about as much as most italic fonts do.
constexpr FT_Matrix SLANT = {0x10000, 0x3000, 0, 0x10000};

struct GlyphCloser {
    void operator()(FT_Glyph glyph) const { FT_Done_Glyph(glyph); }
};
using GlyphHandle = std::unique_ptr<std::remove_pointer_t<FT_Glyph>, GlyphCloser>;

float InPixels(std::uint16_t steps) {
    return static_cast<float>(steps) / GlyphShape::STEPS;
}

GlyphHandle WidenedBy(GlyphHandle glyph, FT_Library library, std::uint16_t outline) {
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(library, &stroker) != 0) return glyph;
    FT_Stroker_Set(stroker, outline * FT_STEP, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph widened = glyph.get();
    if (FT_Glyph_StrokeBorder(&widened, stroker, 0, 0) == 0) glyph.reset(widened);
    FT_Stroker_Done(stroker);
    return glyph;
}

/// Creates white pixels with the glyph's coverage as alpha, and a transparent border around them.
Pixels FromCoverage(const FT_Bitmap& bitmap) {
    const int width = static_cast<int>(bitmap.width);
    const int height = static_cast<int>(bitmap.rows);
    Pixels pixels(width + 2 * MARGIN, height + 2 * MARGIN, {255, 255, 255, 0});
    for (int y = 0; y < height; ++y) {
        const std::uint8_t* const row = bitmap.buffer + y * bitmap.pitch;
        for (int x = 0; x < width; ++x) pixels.At(x + MARGIN, y + MARGIN).a = row[x];
    }
    return pixels;
}

/// Scales a bitmap with premultiplied colours down to this size and adds a transparent border. Each new pixel
/// is the average of the area that it covers. The result isn't premultiplied.
Pixels Reduced(const FT_Bitmap& bitmap, int width, int height) {
    const float stepX = static_cast<float>(bitmap.width) / static_cast<float>(width);
    const float stepY = static_cast<float>(bitmap.rows) / static_cast<float>(height);
    const auto overlap = [](float from, float to, int cell) {
        const auto start = static_cast<float>(cell);
        return std::min(to, start + 1) - std::max(from, start);
    };
    const auto last = [](float to, unsigned limit) {
        return std::min(static_cast<int>(std::ceil(to)), static_cast<int>(limit));
    };
    Pixels pixels(width + 2 * MARGIN, height + 2 * MARGIN);
    for (int y = 0; y < height; ++y) {
        const float top = static_cast<float>(y) * stepY;
        for (int x = 0; x < width; ++x) {
            const float left = static_cast<float>(x) * stepX;
            std::array<float, 4> sum{};
            for (int v = static_cast<int>(top); v < last(top + stepY, bitmap.rows); ++v) {
                const float weightY = overlap(top, top + stepY, v);
                for (int u = static_cast<int>(left); u < last(left + stepX, bitmap.width); ++u) {
                    const float weight = weightY * overlap(left, left + stepX, u);
                    const std::uint8_t* const bgra = bitmap.buffer + v * bitmap.pitch + u * 4;
                    for (std::size_t i = 0; i < 4; ++i) sum[i] += weight * static_cast<float>(bgra[i]);
                }
            }
            const float alpha = sum[3];
            if (alpha <= 0) continue;
            pixels.At(x + MARGIN, y + MARGIN) =
                Color32(Color{sum[2] / alpha, sum[1] / alpha, sum[0] / alpha, alpha / (stepX * stepY * 255)});
        }
    }
    return pixels;
}

}  // namespace

std::unique_ptr<Font> Font::Open(FT_LibraryRec_* library, const std::filesystem::path& path) {
    hb_blob_t* const file = hb_blob_create_from_file_or_fail(path.c_str());
    if (!file) return nullptr;
    unsigned length = 0;
    const auto* data = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(file, &length));
    FT_Face face = nullptr;
    if (FT_New_Memory_Face(library, data, static_cast<FT_Long>(length), 0, &face) != 0) {
        hb_blob_destroy(file);
        return nullptr;
    }
    return std::unique_ptr<Font>(new Font(file, face));
}

Font::Font(hb_blob_t* file, FT_FaceRec_* face)
    : _file(file), _face(face), _colored(FT_HAS_COLOR(face) && !FT_IS_SCALABLE(face)) {
    hb_face_t* const tables = hb_face_create(file, 0);
    _shaper = hb_font_create(tables);
    // FreeType doesn't provide this value for bitmap fonts.
    _unitsPerSize = static_cast<float>(hb_face_get_upem(tables));
    hb_face_destroy(tables);

    hb_position_t capitals = 0;
    hb_ot_metrics_get_position(_shaper, HB_OT_METRICS_TAG_CAP_HEIGHT, &capitals);
    const auto height = static_cast<float>(face->height);
    _ascent = (height + static_cast<float>(capitals)) / 2 / _unitsPerSize;
    _descent = height / _unitsPerSize - _ascent;
}

Font::~Font() {
    hb_font_destroy(_shaper);
    FT_Done_Face(_face);
    hb_blob_destroy(_file);
}

bool Font::Has(char32_t codePoint) const {
    return FT_Get_Char_Index(_face, codePoint) != 0;
}

GlyphPicture Font::Draw(const GlyphShape& shape) const {
    return _colored ? DrawColored(shape) : DrawOutline(shape);
}

GlyphPicture Font::DrawOutline(const GlyphShape& shape) const {
    FT_Set_Char_Size(_face, 0, shape.size * FT_STEP, 0, 0);
    // Light hinting sharpens letters only vertically. It doesn't change their widths, which keeps the spacing
    // even.
    if (FT_Load_Glyph(_face, shape.glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
    FT_Glyph loaded = nullptr;
    if (FT_Get_Glyph(_face->glyph, &loaded) != 0) return {};
    GlyphHandle glyph(loaded);
    FT_Matrix slant = SLANT;
    FT_Vector shift = {shape.shift * FT_STEP, 0};
    FT_Glyph_Transform(loaded, shape.slanted ? &slant : nullptr, &shift);
    if (shape.outline > 0) glyph = WidenedBy(std::move(glyph), _face->glyph->library, shape.outline);

    FT_Glyph drawn = glyph.get();
    if (FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, 0) != 0) return {};
    const GlyphHandle keep(drawn);
    const auto* const image = reinterpret_cast<FT_BitmapGlyph>(drawn);
    if (image->bitmap.width == 0 || image->bitmap.rows == 0) return {};
    Pixels pixels = FromCoverage(image->bitmap);
    const auto width = static_cast<float>(pixels.width);
    const auto height = static_cast<float>(pixels.height);
    return {std::move(pixels), static_cast<float>(image->left - MARGIN),
            static_cast<float>(-image->top - MARGIN), width, height};
}

GlyphPicture Font::DrawColored(const GlyphShape& shape) const {
    if (FT_Select_Size(_face, 0) != 0) return {};
    if (FT_Load_Glyph(_face, shape.glyph, FT_LOAD_COLOR | FT_LOAD_RENDER) != 0) return {};
    const FT_GlyphSlot slot = _face->glyph;
    if (slot->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || slot->bitmap.width == 0) return {};

    const float scale =
        InPixels(shape.size) * FT_PIXEL / static_cast<float>(_face->available_sizes[0].y_ppem);
    const auto scaled = [&](auto length) {
        return std::max(1.0f, std::round(static_cast<float>(length) * scale));
    };
    const float width = scaled(slot->bitmap.width);
    const float height = scaled(slot->bitmap.rows);
    // A glyph that is larger than its bitmap keeps the bitmap's resolution, and the graphics device stretches
    // it.
    const float stretch = std::max(1.0f, scale);
    Pixels pixels =
        Reduced(slot->bitmap, static_cast<int>(width / stretch), static_cast<int>(height / stretch));
    const float margin = MARGIN * stretch;
    return {std::move(pixels), std::round(static_cast<float>(slot->bitmap_left) * scale) - margin,
            std::round(static_cast<float>(-slot->bitmap_top) * scale) - margin, width + 2 * margin,
            height + 2 * margin};
}

}  // namespace engine
