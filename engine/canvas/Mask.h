#pragma once

#include <memory>
#include <vector>

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

class MaskLayer;

/// Clips the graphics below its node to the shape that the node's own graphics draw, except canvases that
/// override sorting. This costs a texture of the node's size, or of the screen's size for graphics that are
/// shown outside the mask, so use ClipRect for plain rectangles.
class Mask : public CanvasPart {
public:
    static void Describe(Descriptor<Mask>& d);
    Mask();
    ~Mask() override;

    /// Whether the shape itself is drawn as well.
    bool ShowsShape() const { return _showsShape; }
    void SetShowsShape(bool shows);

private:
    friend class CanvasStage;

    void JoinParts(CanvasParts& parts) override { parts.mask = this; }
    void OnDisable() override;

    bool _showsShape = true;
    /// One layer for each run of graphics that are clipped in the same way, to the inside or the outside of
    /// the shape.
    std::vector<std::unique_ptr<MaskLayer>> _layers;
};

}  // namespace engine
