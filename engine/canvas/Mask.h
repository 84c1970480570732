#pragma once

#include <memory>
#include <vector>

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

class MaskLayer;

/// Cuts what is below its node to the shape that the node's own graphic draws. Costs a texture of the node's
/// size; for plain rectangles there is ClipRect.
class Mask : public CanvasPart {
public:
    static void Describe(Descriptor<Mask>& d);
    Mask();
    ~Mask() override;

    /// Whether the shape is also drawn itself.
    bool ShowsShape() const { return _showsShape; }
    void SetShowsShape(bool shows);

private:
    friend class CanvasStage;

    void JoinParts(CanvasParts& parts) override { parts.mask = this; }
    void OnDisable() override;

    bool _showsShape = true;
    /// One for each run of graphics that are cut alike.
    std::vector<std::unique_ptr<MaskLayer>> _layers;
};

}  // namespace engine
