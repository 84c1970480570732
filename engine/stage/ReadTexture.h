#pragma once

#include "engine/render/Texture.h"

namespace engine {

class Renderer;

/// Reads the pixels of a texture created by Renderer::CreateTarget. Don't call this while something else is
/// being drawn: it sets the render target back to the screen.
Pixels ReadTexture(Renderer& renderer, const TexturePtr& target);

}  // namespace engine
