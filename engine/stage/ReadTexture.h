#pragma once

#include "engine/render/Texture.h"

namespace engine {

class Renderer;

/// What a texture made by Renderer::CreateTarget shows. Not to be called while something else is being drawn:
/// the screen is the target afterwards.
Pixels ReadTexture(Renderer& renderer, const TexturePtr& target);

}  // namespace engine
