/*
 * Draws a run of masked graphics into a picture of its own and shows it as one quad. Update needs
 * an earlier Reset, since it reads the mask's node. It finds the area, updates the content
 * relative to it, builds the shape and compares both with the copies from the last drawing. The
 * picture is drawn again only if one of them differs, the content is dirty or the size has
 * changed.
 */
#include "engine/canvas/MaskLayer.h"

#include "engine/canvas/Graphic.h"
#include "engine/core/Node.h"

namespace engine {

// Keeps the picture and the drawn copies, so a layer that gets the same graphics again can go on
// showing its picture.
void MaskLayer::Reset(const Node& mask, const std::vector<Graphic*>& shape, bool isOutside) {
    _mask = &mask;
    _shapeGraphics = shape;
    _isOutside = isOutside;
    _content.Clear();
}

bool MaskLayer::Update(const DrawFrame& frame, const Rect& visible) {
    const Rect screen{frame.scopes[0].visible.position - frame.origin, frame.scopes[0].visible.size};
    const Rect area = _isOutside ? screen : screen.Intersection(PixelBounds(*_mask, frame.toPixels));
    if (area.IsEmpty() || !area.Overlaps(visible)) {
        DropPicture();
        return false;
    }
    // Moves the area's corner to the picture's origin: with an area at (100, 40), the point (130,
    // 50) lands on (30, 10). The frame's origin grows by the same amount, because the scopes are
    // passed on unshifted.
    const Matrix toArea{{1, 0}, {0, 1}, -area.position};
    const DrawFrame inner{frame.renderer, frame.pages, toArea * frame.toPixels, frame.origin + area.position,
                          frame.scopes};
    const bool isDirty = _content.Update(inner);
    if (_content.Merged().IsEmpty()) {
        DropPicture();
        return false;
    }
    BuildShape(inner);
    const bool isFitting = _picture && static_cast<float>(_picture->Width()) == area.size.x &&
                           static_cast<float>(_picture->Height()) == area.size.y;
    if (isFitting && !isDirty && _content.Merged() == _drawnContent && _shape == _drawnShape) {
        PlacePicture(area);
        return false;
    }
    if (!isFitting)
        _picture = frame.renderer.CreateTarget(static_cast<int>(area.size.x), static_cast<int>(area.size.y),
                                               "masked picture");
    DrawPicture(frame);
    PlacePicture(area);
    return true;
}

void MaskLayer::BuildShape(const DrawFrame& frame) {
    _shape.Clear();
    for (Graphic* graphic : _shapeGraphics) {
        Mesh mesh;
        graphic->Build(mesh, frame.toPixels * _mask->ToWorld(), Color());
        // Has to come before Append, which copies the vertices.
        mesh.SetPlainTexel(frame.pages.WhiteTexel());
        _shape.Append(mesh, {}, frame.pages);
    }
}

void MaskLayer::DrawPicture(const DrawFrame& frame) {
    Renderer& renderer = frame.renderer;
    const TexturePtr shape = renderer.CreateTarget(_picture->Width(), _picture->Height(), "mask");
    renderer.SetTarget(shape);
    renderer.Clear({0, 0, 0, 0});
    _shape.Draw(renderer, frame.pages);
    renderer.SetTarget(_picture);
    renderer.Clear({0, 0, 0, 0});
    _content.Merged().Draw(renderer, frame.pages);
    // The picture must still be the target here, with its content already drawn.
    renderer.ApplyMask(*shape, _isOutside);
    renderer.SetTarget(nullptr);
    _drawnContent = _content.Merged();
    _drawnShape = _shape;
}

void MaskLayer::PlacePicture(const Rect& area) {
    _mesh.Clear();
    _mesh.Use(_picture);
    const Vec2 min = area.Min();
    const Vec2 max = area.Max();
    _mesh.vertices = {
        {min, {}, {0, 0}}, {{max.x, min.y}, {}, {1, 0}}, {max, {}, {1, 1}}, {{min.x, max.y}, {}, {0, 1}}};
    _mesh.AddQuad();
}

void MaskLayer::DropPicture() {
    _mesh.Clear();
    _picture.reset();
}

}  // namespace engine
