#pragma once

#include "engine/canvas/Graphic.h"

namespace engine {

/// A graphic that is at home in the world: outside of canvases, where cameras draw it. Below a canvas it
/// shows like any other graphic and its sorting order doesn't count. It lets taps through.
class WorldGraphic : public Graphic {
public:
    static void Describe(Descriptor<WorldGraphic>& d);

    /// Among what shares the nearest WorldGroup, higher ones are drawn later. Equal ones keep the scene's
    /// order.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);

    /// Around what it draws, in the scene's units.
    Rect SceneBounds();

protected:
    WorldGraphic() { SetTapTarget(false); }

private:
    int _sortingOrder = 0;
};

}  // namespace engine
