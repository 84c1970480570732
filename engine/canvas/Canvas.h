#pragma once

#include <string>

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Draws the graphics below its node. The topmost canvas is fitted to the screen; one further down may lift
/// its part of the picture above or below the rest.
class Canvas : public CanvasPart {
public:
    static void Describe(Descriptor<Canvas>& d);

    /// The topmost canvas above this one, or itself.
    Canvas& Root();
    bool IsRoot() const;

    /// Whether the order below counts, rather than the place among its neighbours. A topmost canvas always
    /// has an order.
    bool OverrideSorting() const { return _overrideSorting; }
    void SetOverrideSorting(bool overrides);
    /// Higher ones are drawn later, and all of a layer before the next layer. Equal ones keep the scene's
    /// order.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);
    /// "Default" or above it "UI".
    const std::string& SortingLayerName() const { return _sortingLayerName; }
    void SetSortingLayerName(const std::string& name);

    /// What no notch or gesture bar covers, in the scene's units.
    Rect SafeArea() const;

private:
    friend class CanvasStage;

    void JoinParts(CanvasParts& parts) override { parts.canvas = this; }
    void Awake() override;
    /// Who wakes with it can measure it.
    int WakeOrder() const override { return -1; }

    void FitToScreen();
    int SortingLayer() const;

    bool _overrideSorting = false;
    int _sortingOrder = 0;
    std::string _sortingLayerName = "Default";
};

}  // namespace engine
