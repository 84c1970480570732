#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Makes its node and everything below it part of the world, which cameras draw behind all canvases or into
/// textures. By default, these objects still appear, disappear and fade with the screen that they belong to.
class WorldRoot : public CanvasPart {
public:
    static void Describe(Descriptor<WorldRoot>&) {}

    /// Returns the combined alpha of the canvas groups that apply to the node.
    float Alpha() const;

private:
    void JoinParts(CanvasParts& parts) override { parts.isWorld = true; }
};

}  // namespace engine
