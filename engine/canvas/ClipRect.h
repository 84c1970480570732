#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Clips everything below its node to the node's rectangle, for drawing and for taps. Canvases that override
/// sorting aren't clipped.
class ClipRect : public CanvasPart {
public:
    static void Describe(Descriptor<ClipRect>&) {}

private:
    void JoinParts(CanvasParts& parts) override { parts.clip = this; }
};

}  // namespace engine
