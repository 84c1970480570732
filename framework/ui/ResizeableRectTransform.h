#pragma once

#include "engine/canvas/Canvas.h"

namespace framework {

/// Makes its node exactly as wide as the canvas each time it is activated, like the pages of a pager. The
/// node must be anchored to the horizontal middle of its parent.
class ResizeableRectTransform : public engine::Component {
public:
    static constexpr float FALLBACK_WIDTH = 640;

    static void Describe(engine::Descriptor<ResizeableRectTransform>& d);

    /// Null, with an error in the log, if there is no canvas above this node.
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
