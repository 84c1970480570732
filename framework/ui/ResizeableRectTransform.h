#pragma once

#include "engine/canvas/Canvas.h"

namespace framework {

/// Makes its object just as wide as the canvas, as pages of a pager are. The object hangs on the middle of
/// its parent.
class ResizeableRectTransform : public engine::Component {
public:
    static constexpr float FALLBACK_WIDTH = 640;

    static void Describe(engine::Descriptor<ResizeableRectTransform>& d);

    /// Null, with an error, when there is none above.
    engine::Canvas* RootCanvas();
    engine::Node* CanvasRootRect();
    virtual void SetLayout();

protected:
    void OnEnable() override { SetLayout(); }
    void Start() override { SetLayout(); }

    float CanvasWidth();

private:
    engine::Ref<engine::Canvas> _rootCanvas;
};

}  // namespace framework
