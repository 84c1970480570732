#pragma once

#include <memory>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// Packs small pictures and glyphs into a few large textures, so that most of a screen can be drawn in a
/// single batch. Each picture keeps its place until all copies of its region's texture pointer have been
/// destroyed.
class AtlasPages {
public:
    AtlasPages(Renderer& renderer, int pageSize = 2048);
    ~AtlasPages();

    /// Copies a picture into a page. Its edge pixels are repeated around it, so that neighbouring pictures
    /// never show through. A picture that would fill a sixteenth of a page or more, or is too long for one,
    /// gets its own texture: that costs another draw call, but leaves the page to the many small pictures.
    TextureRegion Add(const Pixels& pixels);
    /// Adds a picture that `WithRepeatedEdges` has already prepared.
    TextureRegion AddBordered(Pixels bordered);
    /// Repeats the edge pixels in a border of one pixel around the picture. Safe on any thread.
    static Pixels WithRepeatedEdges(const Pixels& pixels);
    bool IsLarge(int width, int height) const;
    /// Creates a separate texture for a large picture. The caller fills it with `Update`.
    TexturePtr AddLarge(int width, int height);

    /// A texture coordinate that is opaque white on every page. Untextured areas use it, so that they can be
    /// drawn in the same batch as pictures.
    Vec2 WhiteTexel() const;
    /// Whether this texture is a page, so that untextured areas can be drawn with it.
    bool IsPage(const Texture& texture) const;
    /// The page that untextured areas use by default.
    const TexturePtr& FirstPage() const;
    int PageCount() const { return static_cast<int>(_pages.size()); }

private:
    struct Page;
    struct PlaceOwner;

    void AddPage();

    Renderer& _renderer;
    int _pageSize;
    std::vector<std::shared_ptr<Page>> _pages;
};

}  // namespace engine
