#pragma once

#include <string>

#include "engine/canvas/Graphic.h"
#include "engine/stage/WorldList.h"

namespace engine {

/// Keeps everything at and below its node together, so that other graphics are drawn behind or in front of
/// the whole group. Its layer decides which cameras draw it. In a canvas, the group is drawn as a single
/// graphic, and sorting orders have an effect inside it, as they do in the world.
class WorldGroup : public Graphic {
public:
    WorldGroup() { SetTapTarget(false); }
    static void Describe(Descriptor<WorldGroup>& d);

    /// Within the nearest group above, or in the whole world if there is none, graphics and groups with a
    /// higher order are drawn later.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);
    /// If empty, the layer is that of the group above, or "Default" without one.
    const std::string& Layer() const { return _layer; }
    void SetLayer(const std::string& layer);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;
    bool DrawsAllBelow() const override { return true; }

private:
    /// Redraws in every frame, because the group isn't notified of changes below it.
    void LateUpdate() override { SetDirty(); }

    int _sortingOrder = 0;
    std::string _layer;
    WorldList _list;
};

}  // namespace engine
