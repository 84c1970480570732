#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/DrawFrame.h"
#include "engine/canvas/MergedMesh.h"

namespace engine {

class Graphic;
class MaskLayer;

/// Graphics in drawing order, merged into one mesh. Those that haven't changed or moved since the last frame
/// aren't built again.
class DrawList {
public:
    /// Either a graphic, or a layer of masked graphics that is drawn as one picture.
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

    /// Updates the merged mesh to match the current scene. Returns whether any visible graphic was marked
    /// dirty or any masked picture was drawn again.
    bool Update(const DrawFrame& frame);
    const MergedMesh& Merged() const { return _merged; }

private:
    struct Entry {
        Item item;
        bool isDrawn = false;
        /// The clip rectangle. Set only if the item reaches beyond the visible area.
        std::optional<Rect> clip;
        std::size_t firstVertex = 0;
    };
    /// The state of an item in the current frame.
    struct Finding {
        /// Null or empty if there is nothing to draw.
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
    /// The previous mesh of the graphic that is being built, for comparison. Kept afterwards to reuse its
    /// memory.
    Mesh _former;
};

}  // namespace engine
