#pragma once

#include <unordered_map>

#include "engine/render/AtlasPages.h"
#include "engine/stage/Dye.h"

namespace engine {

/// Dyes sprites. Each picture is worked on once for each pair of colours and kept for the run, as the pages
/// keep it.
class DyedSprites {
public:
    DyedSprites(Renderer& renderer, AtlasPages& pages) : _renderer(renderer), _pages(pages) {}

    /// Not to be called while something is being drawn: the screen is the target afterwards.
    SpritePtr Get(const SpritePtr& sprite, const Dye& dye);

private:
    struct Picture {
        /// Keeps the texture's address from being used again.
        TexturePtr original;
        Vec2 uvMin;
        Vec2 uvMax;
        Color32 first;
        Color32 second;
        AtlasRegion dyed;
    };

    AtlasRegion DyeRegion(const Sprite& sprite, const Dye& dye);

    Renderer& _renderer;
    AtlasPages& _pages;
    std::unordered_multimap<const Texture*, Picture> _pictures;
};

}  // namespace engine
