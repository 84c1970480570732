#pragma once

#include "engine/canvas/Graphic.h"

namespace engine {

/// A graphic for the world, which cameras draw: everything outside of canvases or below a `WorldRoot`.
/// Elsewhere in a canvas, it is drawn like any other graphic, and its sorting order has an effect only inside
/// a `WorldGroup`. By default, it doesn't receive taps.
class WorldGraphic : public Graphic {
public:
    static void Describe(Descriptor<WorldGraphic>& d);

    /// Within the nearest WorldGroup, or in the whole world if there is none, graphics with a higher order
    /// are drawn later. Graphics with the same order are drawn in the order of the scene tree.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);

    /// The bounds of everything that the graphic draws, in scene units.
    Rect SceneBounds();

protected:
    WorldGraphic() { SetTapTarget(false); }

private:
    int _sortingOrder = 0;
};

}  // namespace engine
