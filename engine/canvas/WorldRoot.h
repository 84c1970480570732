#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Gives its node and what is below it to the world: cameras see them behind all canvases, as if they stood
/// outside of the canvas. They still come, go and fade with the screen that they belong to.
class WorldRoot : public CanvasPart {
public:
    static void Describe(Descriptor<WorldRoot>&) {}

    /// What the canvas groups leave of it.
    float Alpha() const;

private:
    void JoinParts(CanvasParts& parts) override { parts.isWorld = true; }
};

}  // namespace engine
