#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Mesh.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// A component that draws something in its node's rectangle, behind the graphics of its children.
///
/// A graphic is built only when its appearance or position has changed, not in every frame. Without a Canvas
/// above it, it is part of the world, which is drawn by cameras.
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

    /// Whether the graphic stops taps. This doesn't depend on its colour: a fully transparent graphic stops
    /// them too.
    bool IsTapTarget() const { return _isTapTarget; }
    void SetTapTarget(bool isTarget) { _isTapTarget = isTarget; }

    /// Call this when anything that `Build` reads has changed, or the content of a texture that only this
    /// graphic uses.
    void SetDirty();

    /// Appends the graphic's triangles to `mesh`. `toPixels` converts the node's coordinates to the target's
    /// pixels. `tint` is the final colour, including the temporary tint and the alpha of all groups above.
    virtual void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) = 0;

    /// Adds the pictures that this graphic shows, for PicturesBelow.
    virtual void ListPictures(std::vector<PicturePtr>&) const {}

    /// Whether the graphic also draws all others at and below its node, so that the canvas doesn't draw them
    /// itself.
    virtual bool DrawsAllBelow() const { return false; }

    /// Whether a Mask above this graphic hides the part inside the mask's shape, instead of the part outside.
    virtual bool ShowsOutsideMask() const { return false; }

protected:
    void OnEnable() override { SetDirty(); }
    /// Releases the textures.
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

/// Returns the pictures that a node will show when it appears, including those of its active children. Load
/// them in advance with PictureStore::Prepare.
std::vector<PicturePtr> PicturesBelow(const Node& top);

}  // namespace engine
