/*
 * Flattens node trees into a list in drawing order. Collect first builds a tree of entries in
 * which each enabled WorldGroup holds its own, then AddSorted sorts every level separately and
 * writes it out. Two version counters, for the node structure and for sorting orders, decide
 * whether the previous list is still valid.
 */
#include "engine/stage/WorldList.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/WorldRoot.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/stage/WorldGraphic.h"
#include "engine/stage/WorldGroup.h"

namespace engine {

const std::vector<WorldList::Item>& WorldList::Update(std::span<Node* const> tops) {
    // `tops` isn't compared, so use each list for the same nodes every time.
    if (_structure == Node::StructureVersion() && _order == _orderVersion) return _items;
    _structure = Node::StructureVersion();
    _order = _orderVersion;

    std::vector<Entry> entries;
    for (const Node* top : tops) Collect(*top, {.layer = "Default"}, entries);
    _items.clear();
    AddSorted(entries);
    return _items;
}

void WorldList::Build(Graphic& graphic, const Matrix& sceneToPixels, const Color& tint, Mesh& mesh) {
    mesh.Clear();
    try {
        graphic.Build(mesh, sceneToPixels * graphic.Owner().ToWorld(), graphic.ShownColor() * tint);
    } catch (...) {
        // The graphic may have added vertices before it failed. The exception ends here, so the
        // caller can go on with other graphics.
        mesh.Clear();
        log::Exception(std::current_exception(), "Build of " + TypeName(typeid(graphic)), &graphic);
    }
}

// `place` is a copy: a layer set here reaches the nodes below, but not the siblings.
void WorldList::Collect(const Node& node, Item place, std::vector<Entry>& into) {
    if (!node.IsActive()) return;
    if (node.Get<Canvas>()) return CollectFromCanvas(node, into);
    std::vector<Entry>* entries = &into;
    if (const auto* group = node.Get<WorldGroup>(); group && group->IsEnabled()) {
        if (!group->Layer().empty()) place.layer = group->Layer();
        into.push_back({.order = group->SortingOrder()});
        // This pointer stays valid because everything below is added to the group's own entries,
        // and `into` doesn't grow again during this call.
        entries = &into.back().group;
    }
    for (const auto& component : node.Components()) {
        auto* graphic = dynamic_cast<Graphic*>(component.get());
        // Groups already have their entry, and their Build would draw the same graphics twice.
        if (!graphic || !graphic->IsEnabled() || dynamic_cast<WorldGroup*>(graphic)) continue;
        const auto* sorted = dynamic_cast<const WorldGraphic*>(graphic);
        entries->push_back({.order = sorted ? sorted->SortingOrder() : 0, .item = place});
        entries->back().item.graphic = graphic;
    }
    for (int i = 0; i < node.ChildCount(); ++i) Collect(node.Child(i), place, *entries);
}

// Passes over the canvas's own graphics and descends until it meets an enabled WorldRoot, where
// Collect takes over.
void WorldList::CollectFromCanvas(const Node& node, std::vector<Entry>& into) {
    for (int i = 0; i < node.ChildCount(); ++i) {
        const Node& child = node.Child(i);
        if (!child.IsActive()) continue;
        if (const auto* root = child.Get<WorldRoot>(); root && root->IsEnabled())
            Collect(child, {.layer = "Default", .root = root}, into);
        else
            CollectFromCanvas(child, into);
    }
}

void WorldList::AddSorted(std::vector<Entry>& entries) {
    // Must be stable, so that equal orders keep the order of the tree. A group with order 1 stays
    // before a graphic with order 2, even if it contains a graphic with order 9.
    std::ranges::stable_sort(entries, {}, &Entry::order);
    for (Entry& entry : entries) {
        if (entry.item.graphic) {
            _items.push_back(std::move(entry.item));
        } else {
            AddSorted(entry.group);
        }
    }
}

}  // namespace engine
