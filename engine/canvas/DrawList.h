#pragma once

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

    void Clear() { _items.clear(); }
    void Add(const Item& item) { _items.push_back(item); }
    int Count() const { return static_cast<int>(_items.size()); }
    const Item& At(int index) const { return _items[static_cast<std::size_t>(index)]; }

    /// Updates the merged mesh to match the current scene. Returns whether any visible graphic was marked
    /// dirty or any masked picture was drawn again.
    bool Update(const DrawFrame& frame);
    const MergedMesh& Merged() const { return _merged; }

private:
    /// The state of an item in the current frame.
    struct Finding {
        /// Null or empty if there is nothing to draw.
        const Mesh* mesh = nullptr;
        Rect bounds;
        bool isDirty = false;
    };

    static Finding Look(const Item& item, const DrawFrame& frame, float alpha, const Rect& visible);
    static Finding Build(Graphic& graphic, const DrawFrame& frame, float alpha, const Rect& visible);

    std::vector<Item> _items;
    MergedMesh _merged;
};

}  // namespace engine
