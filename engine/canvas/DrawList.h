#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/DrawFrame.h"
#include "engine/canvas/MergedMesh.h"

namespace engine {

class Graphic;
class MaskLayer;

/// Graphics in the order in which they lie above each other. What hasn't changed since the last frame is
/// neither built nor merged again.
class DrawList {
public:
    /// A graphic, or else a picture made of several.
    struct Item {
        Graphic* graphic = nullptr;
        MaskLayer* layer = nullptr;
        int scope = 0;
        bool isShown = true;
        bool isTouchable = true;
    };

    void Clear();
    void Add(const Item& item) { _items.push_back({item}); }
    int Count() const { return static_cast<int>(_items.size()); }
    const Item& At(int index) const { return _items[static_cast<std::size_t>(index)].item; }

    /// Brings everything in line with the scene. Answers whether something that shows was marked dirty.
    bool Update(const DrawFrame& frame);
    const MergedMesh& Merged() const { return _merged; }

private:
    struct Entry {
        Item item;
        bool isDrawn = false;
        /// Where it reaches out of what is visible.
        std::optional<Rect> clip;
        std::size_t firstVertex = 0;
    };
    /// What a look at an item found.
    struct Finding {
        /// None when there is nothing to draw.
        const Mesh* mesh = nullptr;
        Rect bounds;
        bool isDirty = false;
        bool hasNewVertices = false;
        bool hasNewShape = false;
    };

    Finding Look(const Item& item, const DrawFrame& frame, float alpha, const Rect& visible);
    Finding Build(Graphic& graphic, const DrawFrame& frame, float alpha, const Rect& visible);
    void Merge(const AtlasPages& pages);

    std::vector<Entry> _items;
    MergedMesh _merged;
    bool _isMerged = false;
    /// Meshes that are being replaced, kept for their memory.
    Mesh _former;
};

}  // namespace engine
