#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// A piece of a shared page.
struct AtlasRegion {
    TexturePtr texture;
    Vec2 uvMin;
    Vec2 uvMax;
};

/// Packs small pictures and glyphs into a few large textures, so that most of a screen is drawn in one go.
/// Regions stay where they are for the life of the pages.
class AtlasPages {
public:
    AtlasPages(Renderer& renderer, int pageSize = 2048);
    ~AtlasPages();

    /// Copies a picture into a page, with its edge pixels repeated around it so that neighbours never shine
    /// through. A picture that would fill a sixteenth of a page gets a texture of its own: it costs a draw
    /// more, but leaves the page to the many small ones.
    AtlasRegion Add(const Pixels& pixels);

    /// A texture coordinate that is opaque white on every page: plain areas use it to stay in the batch.
    Vec2 WhiteTexel() const;
    /// Whether plain areas can be drawn with this texture.
    bool IsPage(const Texture& texture) const;
    /// The page that plain areas use when nothing else decides.
    const TexturePtr& FirstPage() const;

private:
    struct Page;

    bool IsLarge(const Pixels& pixels) const;
    Page& AddPage();

    Renderer& _renderer;
    int _pageSize;
    std::vector<std::unique_ptr<Page>> _pages;
};

}  // namespace engine
