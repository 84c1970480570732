/*
 * Binds the texture as the render target first, because Renderer::Read takes no texture itself.
 */
#include "engine/stage/ReadTexture.h"

#include "engine/render/Renderer.h"

namespace engine {

Pixels ReadTexture(Renderer& renderer, const TexturePtr& target) {
    renderer.SetTarget(target);
    Pixels pixels = renderer.Read();
    renderer.SetTarget(nullptr);
    return pixels;
}

}  // namespace engine
