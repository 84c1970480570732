/*
 * Passes layout requests on to the engine's LayoutSettler and measures single nodes.
 */
#include "engine/canvas/Layout.h"

#include "engine/canvas/LayoutItem.h"
#include "engine/canvas/LayoutSettler.h"
#include "engine/core/Engine.h"

namespace engine::layout {

void MarkDirty(Node& node) {
    // Without an engine, the mark is simply dropped.
    if (Engine::Exists()) LayoutSettler::Of(Engine::Current()).Mark(node);
}

void RebuildNow(Node& node) {
    LayoutSettler::Of(Engine::Current()).Rebuild(node);
}

float PreferredSize(Node& node, int axis) {
    // Must come first, or the item could answer with sizes from before the latest changes.
    LayoutSettler::Of(Engine::Current()).ForgetOutdated();
    const LayoutItem item(node);
    const float size = item.PreferredSize(axis);
    return size < 0 ? item.OwnSize(axis) : size;
}

}  // namespace engine::layout
