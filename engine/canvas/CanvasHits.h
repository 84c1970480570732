#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Lets the graphics of a nested canvas on the same node stop taps; without it, taps pass through them. The
/// topmost canvas doesn't need it.
class CanvasHits : public CanvasPart {
public:
    static void Describe(Descriptor<CanvasHits>&) {}

private:
    void JoinParts(CanvasParts& parts) override { parts.hits = this; }
};

}  // namespace engine
