#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Lets taps reach what a nested canvas on the same node draws; without it they go through. The topmost
/// canvas needs none.
class CanvasHits : public CanvasPart {
public:
    static void Describe(Descriptor<CanvasHits>&) {}

private:
    void JoinParts(CanvasParts& parts) override { parts.hits = this; }
};

}  // namespace engine
