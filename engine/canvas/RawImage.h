#pragma once

#include "engine/canvas/Graphic.h"

namespace engine {

/// Shows a texture, or a part of it, stretched over its rectangle.
class RawImage : public Graphic {
public:
    static void Describe(Descriptor<RawImage>& d);

    const TexturePtr& GetTexture() const { return _texture; }
    void SetTexture(TexturePtr texture);
    /// The visible part of the texture, which reaches from (0, 0) at the lower left to (1, 1) at the upper
    /// right.
    const Rect& UvRect() const { return _uvRect; }
    void SetUvRect(const Rect& rect);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;

private:
    TexturePtr _texture;
    Rect _uvRect{{0, 0}, {1, 1}};
};

}  // namespace engine
