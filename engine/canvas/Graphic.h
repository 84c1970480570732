#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Mesh.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// A component that draws something in its node's rectangle, below the graphics of its children.
///
/// A graphic is built when its looks or place have changed, not every frame. Outside of every Canvas
/// it is part of the world, which cameras draw.
class Graphic : public CanvasPart {
public:
    static void Describe(Descriptor<Graphic>& d);

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }
    /// Multiplies the colour for as long as something passing lasts, such as a press.
    void SetTint(const Color& tint);
    /// The colour with the tint.
    Color ShownColor() const { return _color * _tint; }

    /// Whether it stops taps. That has nothing to do with its colour: a fully transparent graphic stops them
    /// too.
    bool IsTapTarget() const { return _isTapTarget; }
    void SetTapTarget(bool isTarget) { _isTapTarget = isTarget; }

    /// To call when anything that Build reads has changed, or what a texture of its own shows.
    void SetDirty();

    /// Appends the triangles. `toPixels` leads from the node's own space to the target's pixels; `tint` is
    /// the colour with the passing tint and all groups above worked in.
    virtual void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) = 0;

    /// Adds what it shows by itself, for PicturesBelow.
    virtual void ListPictures(std::vector<PicturePtr>&) const {}

    /// Whether it also draws everything else at and below its node, which then doesn't show by itself.
    virtual bool DrawsAllBelow() const { return false; }

    /// Below a Mask, whether it shows where the mask's shape is not, instead of where it is.
    virtual bool ShowsOutsideMask() const { return false; }

protected:
    void OnEnable() override { SetDirty(); }
    /// Lets go of the textures.
    void OnDisable() override { _built = {}; }

private:
    friend class DrawList;

    void JoinParts(CanvasParts& parts) override { parts.graphics.push_back(this); }

    /// What was built last, and for what.
    struct Built {
        Mesh mesh;
        Rect bounds;
        /// From the scene, and from the node.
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

/// What a node that is about to appear will draw: the pictures of its active part. For PictureStore::Prepare.
std::vector<PicturePtr> PicturesBelow(const Node& top);

}  // namespace engine
