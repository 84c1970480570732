/*
 * Stretches a node to the width of the root canvas by placing its side offsets half that width
 * from its middle anchor. SetLayout runs on enable and on start, and gets the width through the
 * cached root canvas, or FALLBACK_WIDTH if there is none.
 */
#include "framework/ui/ResizeableRectTransform.h"

#include "framework/core/FloatExtensions.h"
#include "framework/core/GameObjectExtensions.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

void ResizeableRectTransform::Describe(engine::Descriptor<ResizeableRectTransform>& d) {
    d.Methods<&ResizeableRectTransform::SetLayout>();
}

engine::Canvas* ResizeableRectTransform::RootCanvas() {
    // Only a found canvas is cached. After a failure, the next call searches and logs again.
    if (_rootCanvas) return _rootCanvas.Get();
    if (auto* const canvas = Owner().GetInParents<engine::Canvas>()) {
        _rootCanvas = &canvas->Root();
    } else if (Logger* const log = Services::Log()) {
        log->Error("Could not find root canvas.", {GameObjectExtensions::GetHierarchy(&Owner())});
    }
    return _rootCanvas.Get();
}

engine::Node* ResizeableRectTransform::CanvasRootRect() {
    const engine::Canvas* const canvas = RootCanvas();
    return canvas ? &canvas->Owner() : nullptr;
}

void ResizeableRectTransform::SetLayout() {
    engine::Node& node = Owner();
    const auto isMiddle = [](float anchor) { return FloatExtensions::AlmostEquals(anchor, 0.5f, 0.01f); };
    const float half = CanvasWidth() / 2;
    if (!isMiddle(node.AnchorMin().x) || !isMiddle(node.AnchorMax().x)) {
        if (Logger* const log = Services::Log())
            log->Warning("Screen with that component have to got x anchor set to the middle", &node);
        return;
    }
    // Offsets count from the anchors, so a canvas width of 640 gives 320 and -320. The vertical
    // offsets keep their values.
    node.SetOffsetMax({half, node.OffsetMax().y});
    node.SetOffsetMin({-half, node.OffsetMin().y});
}

float ResizeableRectTransform::CanvasWidth() {
    const engine::Node* const canvas = CanvasRootRect();
    return canvas ? canvas->Size().x : FALLBACK_WIDTH;
}

}  // namespace framework
