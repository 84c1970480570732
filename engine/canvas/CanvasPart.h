#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"

namespace engine {

class Canvas;
class CanvasGroup;
class CanvasHits;
class ClipRect;
class Graphic;
class Mask;

/// What the components of one node mean for drawing and touching it.
struct CanvasParts {
    Canvas* canvas = nullptr;
    CanvasHits* hits = nullptr;
    CanvasGroup* group = nullptr;
    ClipRect* clip = nullptr;
    Mask* mask = nullptr;
    /// It belongs to no canvas, whatever is above it.
    bool isWorld = false;
    std::vector<Graphic*> graphics;
};

/// A component that has a say in how its node, or what is below it, is drawn or touched.
class CanvasPart : public Component {
protected:
    /// To call when the looks have changed, so that the next frame is not the same as the last.
    static void LooksChanged() { ++_looksVersion; }
    /// To call when what lies above what may have changed.
    static void OrderChanged() { ++_orderVersion; }

private:
    friend class CanvasStage;

    virtual void JoinParts(CanvasParts& parts) = 0;

    inline static std::uint64_t _looksVersion = 0;
    inline static std::uint64_t _orderVersion = 0;
};

}  // namespace engine
