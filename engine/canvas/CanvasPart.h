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

/// The components of one node that affect how it is drawn and touched.
struct CanvasParts {
    Canvas* canvas = nullptr;
    CanvasHits* hits = nullptr;
    CanvasGroup* group = nullptr;
    ClipRect* clip = nullptr;
    Mask* mask = nullptr;
    /// Whether a WorldRoot on the node makes it part of the world, even if there is a canvas above it.
    bool isWorld = false;
    std::vector<Graphic*> graphics;
};

/// A component that affects how its node or the nodes below it are drawn or touched.
class CanvasPart : public Component {
protected:
    /// Call this when something looks different, so that the next frame is redrawn.
    static void NoteLooksChange() { ++_looksVersion; }
    /// Call this when the drawing order may have changed.
    static void NoteOrderChange() { ++_orderVersion; }

private:
    friend class CanvasStage;

    virtual void JoinParts(CanvasParts& parts) = 0;

    inline static std::uint64_t _looksVersion = 0;
    inline static std::uint64_t _orderVersion = 0;
};

}  // namespace engine
