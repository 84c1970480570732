#pragma once

#include "engine/canvas/LayoutElement.h"
#include "framework/ui/ResizeableRectTransform.h"

namespace framework {

/// Sets the preferred width to that of the canvas, for pages that a layout group places side by side. Needs a
/// LayoutElement on the same node.
class HorizontalScrolledScreen : public ResizeableRectTransform {
public:
    static void Describe(engine::Descriptor<HorizontalScrolledScreen>& d) {
        d.Base<ResizeableRectTransform>();
    }

    engine::LayoutElement* LayoutElement() const { return Owner().Get<engine::LayoutElement>(); }
    void SetLayout() override {
        if (engine::LayoutElement* const element = LayoutElement())
            element->SetPreferredSize(0, CanvasWidth());
    }
};

}  // namespace framework
