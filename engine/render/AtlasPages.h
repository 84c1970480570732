#pragma once

#include <memory>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// Packs small pictures and glyphs into a few large textures, so that most of a screen is drawn in one go.
/// Each stays where it is for as long as somebody holds the texture of its region.
class AtlasPages {
public:
    AtlasPages(Renderer& renderer, int pageSize = 2048);
    ~AtlasPages();

    /// Copies a picture into a page, with its edge pixels repeated around it so that neighbours never shine
    /// through. A picture that would fill a sixteenth of a page gets a texture of its own: it costs a draw
    /// more, but leaves the page to the many small ones.
    TextureRegion Add(const Pixels& pixels);
    /// What has its edges repeated already.
    TextureRegion AddFramed(Pixels framed);
    /// On any thread.
    static Pixels WithRepeatedEdges(const Pixels& pixels);
    bool IsLarge(int width, int height) const;
    /// The texture of a large picture, to be filled by its Update.
    TexturePtr AddLarge(int width, int height);

    /// A texture coordinate that is opaque white on every page: plain areas use it to stay in the batch.
    Vec2 WhiteTexel() const;
    /// Whether plain areas can be drawn with this texture.
    bool IsPage(const Texture& texture) const;
    /// The page that plain areas use when nothing else decides.
    const TexturePtr& FirstPage() const;
    int PageCount() const { return static_cast<int>(_pages.size()); }

private:
    struct Page;
    struct Tenant;

    void AddPage();

    Renderer& _renderer;
    int _pageSize;
    std::vector<std::shared_ptr<Page>> _pages;
};

}  // namespace engine
