#pragma once

#include <string>

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Draws the graphics at and below its node, except those that belong to a WorldRoot. The topmost canvas is
/// fitted to the screen; a nested one can draw its part in front of the rest or behind it.
class Canvas : public CanvasPart {
public:
    static void Describe(Descriptor<Canvas>& d);

    /// Returns the topmost canvas among the ancestors of this one, or this canvas if there is none.
    Canvas& Root();
    bool IsRoot() const;

    /// Whether the canvas is drawn by its sorting layer and order instead of its position in the scene. Clips
    /// and masks further up don't affect it then. A topmost canvas always uses layer and order.
    bool OverrideSorting() const { return _overrideSorting; }
    void SetOverrideSorting(bool overrides);
    /// Within a sorting layer, canvases with a higher order are drawn in front. Canvases with equal
    /// orders are drawn in scene order.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);
    /// "Default" or "UI". The "UI" layer is in front.
    const std::string& SortingLayerName() const { return _sortingLayerName; }
    void SetSortingLayerName(const std::string& name);

    /// The area that isn't covered by a notch or gesture bar, in scene units.
    Rect SafeArea() const;

private:
    friend class CanvasStage;

    void JoinParts(CanvasParts& parts) override { parts.canvas = this; }
    void Awake() override;
    /// Lets the canvas wake before ordinary components, so that they can measure it.
    int WakeOrder() const override { return -1; }

    void FitToScreen();
    int SortingLayer() const;

    bool _overrideSorting = false;
    int _sortingOrder = 0;
    std::string _sortingLayerName = "Default";
};

}  // namespace engine
