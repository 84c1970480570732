#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/canvas/Mesh.h"

namespace engine {

class Graphic;
class Node;
class WorldRoot;

/// Graphics in the order in which they lie above each other in the world.
class WorldList {
public:
    struct Item {
        Graphic* graphic = nullptr;
        std::string layer;
        /// What took it out of its canvas; null for what isn't in one.
        const WorldRoot* root = nullptr;
    };

    /// All graphics at and below these nodes. Of canvases it takes only what is below a WorldRoot. Sorts them
    /// anew only when something has changed.
    const std::vector<Item>& Update(std::span<Node* const> tops);

    /// Builds a graphic; nothing when that fails, which is reported.
    static void Build(Graphic& graphic, const Matrix& sceneToPixels, const Color& tint, Mesh& mesh);

    /// To call when a sorting order or layer has changed.
    static void OrderChanged() { ++_orderVersion; }

private:
    /// A graphic, or a group with what is in it.
    struct Entry {
        int order = 0;
        Item item;
        std::vector<Entry> group;
    };

    /// `place` is what holds for the node, without a graphic.
    static void Collect(const Node& node, Item place, std::vector<Entry>& into);
    static void CollectFromCanvas(const Node& node, std::vector<Entry>& into);
    void AddSorted(std::vector<Entry>& entries);

    inline static std::uint64_t _orderVersion = 1;

    std::vector<Item> _items;
    std::uint64_t _structure = 0;
    std::uint64_t _order = 0;
};

}  // namespace engine
