/*
 * Draws the graphics of a whole subtree into one mesh, in the order given by the group's own
 * WorldList. The setters only report a change, and the lists sort again at their next Update.
 */
#include "engine/stage/WorldGroup.h"

#include <array>

#include "engine/core/Node.h"

namespace engine {

void WorldGroup::Describe(Descriptor<WorldGroup>& d) {
    d.Base<Graphic>();
    d.Property("sortingOrder", &WorldGroup::SortingOrder, &WorldGroup::SetSortingOrder);
    d.Property("layer", &WorldGroup::Layer, &WorldGroup::SetLayer);
}

void WorldGroup::SetSortingOrder(int order) {
    if (_sortingOrder == order) return;
    _sortingOrder = order;
    WorldList::NoteOrderChange();
}

void WorldGroup::SetLayer(const std::string& layer) {
    if (_layer == layer) return;
    _layer = layer;
    WorldList::NoteOrderChange();
}

void WorldGroup::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    const Matrix& toWorld = Owner().ToWorld();
    if (toWorld.Determinant() == 0) return;
    // Removes this node's transform, because WorldList::Build applies the full world matrix of
    // each graphic.
    const Matrix sceneToPixels = toPixels * toWorld.Inverse();
    const std::array<Node*, 1> top{&Owner()};
    // Reused for all items, as WorldList::Build clears it first.
    Mesh part;
    for (const WorldList::Item& item : _list.Update(top)) {
        WorldList::Build(*item.graphic, sceneToPixels, tint, part);
        mesh.Add(part);
    }
}

}  // namespace engine
