#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Mesh.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// A component that draws something, usually in its node's rectangle and behind the graphics of its children.
///
/// On a canvas, a graphic is usually built again only when its appearance or position has changed. Outside of
/// canvases or below a WorldRoot, a graphic is part of the world, and is built again each time a camera draws
/// it.
class Graphic : public CanvasPart {
public:
    static void Describe(Descriptor<Graphic>& d);

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }
    /// Sets a temporary colour that multiplies the graphic's own, for example during a press.
    void SetTint(const Color& tint);
    /// The colour multiplied by the tint.
    Color ShownColor() const { return _color * _tint; }

    /// Whether the graphic can stop taps. This doesn't depend on its colour: a fully transparent graphic
    /// stops them too.
    bool IsTapTarget() const { return _isTapTarget; }
    void SetTapTarget(bool isTarget) { _isTapTarget = isTarget; }

    /// Call this when something that `Build` reads has changed, except the node's position and size. Below a
    /// Mask, also call it when the content of the graphic's texture has changed.
    void SetDirty();

    /// Appends the graphic's triangles to `mesh`. `toPixels` converts the node's coordinates to the target's
    /// pixels. `tint` is the final colour, including the temporary tint and the alpha of the groups above, or
    /// white for the shape of a Mask.
    virtual void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) = 0;

    /// Adds the pictures of the graphic's sprites, for PicturesBelow.
    virtual void ListPictures(std::vector<PicturePtr>&) const {}

    /// Whether the graphic also draws all others at and below its node, so that the canvas doesn't draw them
    /// itself.
    virtual bool DrawsAllBelow() const { return false; }

    /// Whether the nearest Mask above this graphic hides the part inside the mask's shape, instead of the
    /// part outside.
    virtual bool ShowsOutsideMask() const { return false; }

protected:
    void OnEnable() override { SetDirty(); }
    /// Releases the textures that the last mesh holds.
    void OnDisable() override { _built = {}; }

private:
    friend class DrawList;

    void JoinParts(CanvasParts& parts) override { parts.graphics.push_back(this); }

    /// The last mesh that was built, and the values that it was built with.
    struct Built {
        Mesh mesh;
        Rect bounds;
        /// Converts scene coordinates to the target's pixels. `toPixels` converts the node's coordinates.
        Matrix sceneToPixels;
        Matrix toPixels;
        Rect rect;
        Color tint;
        std::uint32_t placementVersion = 0;
    };

    Color _color;
    Color _tint;
    bool _isTapTarget = true;
    bool _isDirty = true;
    Built _built;
};

/// Returns the pictures of the sprites that are set in the graphics of a node and its active children, except
/// icons in texts. PictureStore::Prepare can load them before the node appears.
std::vector<PicturePtr> PicturesBelow(const Node& top);

}  // namespace engine
