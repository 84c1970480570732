/*
 * Draws one quad over the node's rectangle from a chosen part of a texture; its setters mark the
 * graphic dirty only when the value really changes.
 */
#include "engine/canvas/RawImage.h"

#include "engine/canvas/PixelGrid.h"
#include "engine/core/Node.h"

namespace engine {

void RawImage::Describe(Descriptor<RawImage>& d) {
    d.Base<Graphic>();
    d.Property("texture", &RawImage::GetTexture, &RawImage::SetTexture);
    d.Property("uvRect", &RawImage::UvRect, &RawImage::SetUvRect);
}

void RawImage::SetTexture(TexturePtr texture) {
    if (_texture == texture) return;
    _texture = std::move(texture);
    SetDirty();
}

void RawImage::SetUvRect(const Rect& rect) {
    if (_uvRect == rect) return;
    _uvRect = rect;
    SetDirty();
}

void RawImage::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    mesh.Use(_texture);
    // The vertical range is flipped and its ends swap: a part from y 0 to 0.25 is passed as 0.75
    // to 1.
    PixelGrid(toPixels).AddQuad(mesh, Owner().Rect(), {_uvRect.Min().x, 1 - _uvRect.Max().y},
                                {_uvRect.Max().x, 1 - _uvRect.Min().y}, Color32(tint));
}

}  // namespace engine
