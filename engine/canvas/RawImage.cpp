#include "engine/canvas/RawImage.h"

#include "engine/canvas/PixelGrid.h"
#include "engine/core/Node.h"

namespace engine {

void RawImage::Describe(Descriptor<RawImage>& d) {
    d.Base<Graphic>();
    d.Property("texture", &RawImage::GetTexture, &RawImage::SetTexture);
}

void RawImage::SetTexture(TexturePtr texture) {
    if (_texture == texture) return;
    _texture = std::move(texture);
    SetDirty();
}

void RawImage::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    mesh.Use(_texture);
    PixelGrid(toPixels).AddQuad(mesh, Owner().Rect(), {0, 0}, {1, 1}, Color32(tint));
}

}  // namespace engine
