#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/canvas/Mesh.h"

namespace engine {

class Graphic;
class Node;
class WorldRoot;

/// The graphics of the world or of a single WorldGroup, in drawing order.
class WorldList {
public:
    struct Item {
        Graphic* graphic = nullptr;
        std::string layer;
        /// The WorldRoot that moved the graphic from its canvas into the world. Null if there is none.
        const WorldRoot* root = nullptr;
    };

    /// Returns all active graphics at and below these nodes. If there is a Canvas among them, only its
    /// graphics below a WorldRoot are included. Sorts them again only if something has changed.
    const std::vector<Item>& Update(std::span<Node* const> tops);

    /// Builds the mesh of a graphic. If this fails, logs the error and leaves the mesh empty.
    static void Build(Graphic& graphic, const Matrix& sceneToPixels, const Color& tint, Mesh& mesh);

    /// Call this when a sorting order or layer has changed.
    static void NoteOrderChange() { ++_orderVersion; }

private:
    /// A graphic, or a group with its own entries.
    struct Entry {
        int order = 0;
        Item item;
        std::vector<Entry> group;
    };

    /// Adds the graphics at and below `node`. `place` has the layer and root that apply to them, and no
    /// graphic.
    static void Collect(const Node& node, Item place, std::vector<Entry>& into);
    static void CollectFromCanvas(const Node& node, std::vector<Entry>& into);
    void AddSorted(std::vector<Entry>& entries);

    inline static std::uint64_t _orderVersion = 1;

    std::vector<Item> _items;
    std::uint64_t _structure = 0;
    std::uint64_t _order = 0;
};

}  // namespace engine
