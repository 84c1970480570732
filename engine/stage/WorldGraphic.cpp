/*
 * Reports changes of the sorting order to the world lists, and measures a graphic by building it.
 */
#include "engine/stage/WorldGraphic.h"

#include "engine/core/Node.h"
#include "engine/stage/WorldList.h"

namespace engine {

void WorldGraphic::Describe(Descriptor<WorldGraphic>& d) {
    d.Base<Graphic>();
    d.Property("sortingOrder", &WorldGraphic::SortingOrder, &WorldGraphic::SetSortingOrder);
}

void WorldGraphic::SetSortingOrder(int order) {
    if (_sortingOrder == order) return;
    _sortingOrder = order;
    WorldList::NoteOrderChange();
}

// Uses the node's world matrix instead of one to pixels, so the temporary mesh is in scene units.
// Each call costs a full build.
Rect WorldGraphic::SceneBounds() {
    Mesh mesh;
    Build(mesh, Owner().ToWorld(), Color());
    return mesh.Bounds();
}

}  // namespace engine
