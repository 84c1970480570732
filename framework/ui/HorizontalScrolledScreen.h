#pragma once

#include "engine/canvas/LayoutElement.h"
#include "framework/ui/ResizeableRectTransform.h"

namespace framework {

/// Wishes for the canvas' width, for pages that a group arranges side by side. Needs a LayoutElement beside
/// it.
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
