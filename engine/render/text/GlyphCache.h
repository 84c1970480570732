#pragma once

#include <unordered_map>

#include "engine/render/AtlasPages.h"
#include "engine/render/text/Font.h"

namespace engine {

/// A glyph's picture on the graphics device, and its rectangle relative to the pen in pixels, with y pointing
/// down.
struct Glyph {
    TextureRegion region;
    Vec2 min;
    Vec2 max;
};

/// Draws each GlyphShape of a font only once and keeps its picture, usually in the shared atlas pages.
class GlyphCache {
public:
    explicit GlyphCache(AtlasPages& pages);

    /// Returns the drawn glyph, or null if it is invisible. The pointer is valid as long as the cache exists.
    const Glyph* Find(const Font& font, const GlyphShape& shape);

private:
    struct Key {
        const Font* font;
        GlyphShape shape;

        bool operator==(const Key&) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key& key) const;
    };

    Glyph Draw(const Key& key);

    AtlasPages& _pages;
    std::unordered_map<Key, Glyph, Hash> _glyphs;
};

}  // namespace engine
