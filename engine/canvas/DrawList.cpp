/*
 * Builds the meshes of a list's items and appends the visible ones to one merged mesh, in list
 * order. Update goes through the items on each call, Look picks a masked picture or a graphic, and
 * Build compares the state saved at the graphic's last build to decide whether its mesh can be
 * reused.
 */
#include "engine/canvas/DrawList.h"

#include "engine/canvas/Graphic.h"
#include "engine/canvas/MaskLayer.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"

namespace engine {
namespace {

bool Encloses(const Rect& outer, const Rect& inner) {
    return inner.Min().x >= outer.Min().x && inner.Min().y >= outer.Min().y &&
           inner.Max().x <= outer.Max().x && inner.Max().y <= outer.Max().y;
}

/// Whether `bounds` may overlap the visible area after a shift. Allows one more pixel on each side, since
/// edges are rounded to whole pixels.
bool OverlapsAfterShift(const Rect& bounds, Vec2 shift, const Rect& visible) {
    // Bounds from 10 to 20 with a shift of 5 are tested as 14 to 26.
    return Rect{bounds.position + shift - Vec2{1, 1}, bounds.size + Vec2{2, 2}}.Overlaps(visible);
}

}  // namespace

bool DrawList::Update(const DrawFrame& frame) {
    bool isDirty = false;
    _merged.Clear();
    for (const Item& item : _items) {
        const DrawScope& scope = frame.scopes[static_cast<std::size_t>(item.scope)];
        if (!item.isShown || scope.alpha <= 0) continue;
        const Rect visible{scope.visible.position - frame.origin, scope.visible.size};
        const Finding found = Look(item, frame, scope.alpha, visible);
        if (!found.mesh || found.mesh->indices.empty() || !found.bounds.Overlaps(visible)) continue;
        isDirty = isDirty || found.isDirty;
        // Clips only a mesh that crosses the edge of an area other than the whole screen; the
        // others go in uncut.
        const bool isCut = scope.visible != frame.scopes[0].visible && !Encloses(visible, found.bounds);
        _merged.Append(*found.mesh, isCut ? std::optional(visible) : std::nullopt, frame.pages);
    }
    return isDirty;
}

DrawList::Finding DrawList::Look(const Item& item, const DrawFrame& frame, float alpha, const Rect& visible) {
    if (item.graphic) return Build(*item.graphic, frame, alpha, visible);
    // The alpha isn't passed on, because the scopes of the graphics in the layer already include
    // it.
    const bool isDirty = item.layer->Update(frame, visible);
    const Mesh& mesh = item.layer->GetMesh();
    return {&mesh, mesh.Bounds(), isDirty};
}

DrawList::Finding DrawList::Build(Graphic& graphic, const DrawFrame& frame, float alpha,
                                  const Rect& visible) {
    Graphic::Built& built = graphic._built;
    const Color tint = graphic._color * graphic._tint.WithAlpha(graphic._tint.a * alpha);
    // The dirty flag stays set here, so the change isn't lost while the graphic is transparent.
    if (tint.a <= 0) return {};

    const Node& node = graphic.Owner();
    const bool isDirty = graphic._isDirty;
    const bool hasMoved =
        built.placementVersion != node.PlacementVersion() || built.sceneToPixels != frame.toPixels;
    if (!isDirty && !hasMoved && built.tint == tint) return {&built.mesh, built.bounds};

    const Matrix toPixels = frame.toPixels * node.ToWorld();
    const Rect rect = node.Rect();
    const bool isShifted =
        !isDirty && toPixels.x == built.toPixels.x && toPixels.y == built.toPixels.y && rect == built.rect;
    // The saved state is left as it was, so later shifts are still measured from the last build.
    if (isShifted && !OverlapsAfterShift(built.bounds, toPixels.origin - built.toPixels.origin, visible))
        return {};

    built.mesh.Clear();
    // Cleared before the call, so that a graphic marked dirty during Build is built again next
    // time.
    graphic._isDirty = false;
    try {
        graphic.Build(built.mesh, toPixels, tint);
        built.mesh.SetPlainTexel(frame.pages.WhiteTexel());
    } catch (...) {
        // A failed build leaves an empty mesh, and the state saved below keeps it from being tried
        // again until something changes.
        built.mesh.Clear();
        log::Exception(std::current_exception(), "Build of " + TypeName(typeid(graphic)), &graphic);
    }
    built.bounds = built.mesh.Bounds();
    built.sceneToPixels = frame.toPixels;
    built.toPixels = toPixels;
    built.rect = rect;
    built.tint = tint;
    built.placementVersion = node.PlacementVersion();
    return {&built.mesh, built.bounds, isDirty};
}

}  // namespace engine
