#pragma once

#include <string>

#include "engine/canvas/Graphic.h"
#include "engine/stage/WorldList.h"

namespace engine {

/// Keeps everything at and below its node together, so that other things are drawn behind or in front of all
/// of it, and says which cameras see it. Below a canvas it shows as one graphic, in which sorting orders
/// count as in the world.
class WorldGroup : public Graphic {
public:
    WorldGroup() { SetTapTarget(false); }
    static void Describe(Descriptor<WorldGroup>& d);

    /// The group's place among the graphics and groups beside it.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);
    /// Empty for that of the group above, or "Default" where there is none.
    const std::string& Layer() const { return _layer; }
    void SetLayer(const std::string& layer);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;
    bool DrawsAllBelow() const override { return true; }

private:
    /// What is below it may have changed without its knowing.
    void LateUpdate() override { SetDirty(); }

    int _sortingOrder = 0;
    std::string _layer;
    WorldList _list;
};

}  // namespace engine
