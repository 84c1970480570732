#pragma once

#include "engine/canvas/Graphic.h"

namespace engine {

/// Shows a texture, stretched over its rectangle.
class RawImage : public Graphic {
public:
    static void Describe(Descriptor<RawImage>& d);

    const TexturePtr& GetTexture() const { return _texture; }
    void SetTexture(TexturePtr texture);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;

private:
    TexturePtr _texture;
};

}  // namespace engine
