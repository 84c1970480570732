#include "engine/render/text/GlyphCache.h"

namespace engine {

GlyphCache::GlyphCache(AtlasPages& pages) : _pages(pages) {}

const Glyph* GlyphCache::Find(const Font& font, const GlyphShape& shape) {
    const Key key{&font, shape};
    auto known = _glyphs.find(key);
    if (known == _glyphs.end()) known = _glyphs.emplace(key, Draw(key)).first;
    const Glyph& glyph = known->second;
    return glyph.region.texture ? &glyph : nullptr;
}

std::size_t GlyphCache::Hash::operator()(const Key& key) const {
    const GlyphShape& shape = key.shape;
    std::uint64_t bits = reinterpret_cast<std::uintptr_t>(key.font);
    const auto mix = [&](std::uint64_t value) { bits = (bits ^ value) * 0x9E3779B97F4A7C15u; };
    mix(std::uint64_t{shape.glyph} << 32 | std::uint64_t{shape.size} << 16 | shape.outline);
    mix(std::uint64_t{shape.shift} << 8 | std::uint64_t{shape.slanted});
    return bits ^ bits >> 32;
}

Glyph GlyphCache::Draw(const Key& key) {
    const GlyphPicture picture = key.font->Draw(key.shape);
    if (picture.pixels.width == 0) return {};
    const Vec2 min{picture.left, picture.top};
    return {_pages.Add(picture.pixels), min, min + Vec2{picture.width, picture.height}};
}

}  // namespace engine
