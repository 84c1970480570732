#include "engine/canvas/Layout.h"

#include "engine/canvas/LayoutItem.h"
#include "engine/canvas/LayoutSettler.h"
#include "engine/core/Engine.h"

namespace engine::layout {
namespace {

float RequestedOrOwnSize(Node& node, int axis, float (LayoutItem::*getSize)(int) const) {
    LayoutSettler::Of(Engine::Current()).ForgetOutdated();
    const LayoutItem item(node);
    const float size = (item.*getSize)(axis);
    return size < 0 ? item.OwnSize(axis) : size;
}

}  // namespace

void MarkDirty(Node& node) {
    if (Engine::Exists()) LayoutSettler::Of(Engine::Current()).Mark(node);
}

void RebuildNow(Node& node) {
    LayoutSettler::Of(Engine::Current()).Rebuild(node);
}

float MinSize(Node& node, int axis) {
    return RequestedOrOwnSize(node, axis, &LayoutItem::MinSize);
}

float PreferredSize(Node& node, int axis) {
    return RequestedOrOwnSize(node, axis, &LayoutItem::PreferredSize);
}

float FlexibleSize(Node& node, int axis) {
    LayoutSettler::Of(Engine::Current()).ForgetOutdated();
    return std::max(0.0f, LayoutItem(node).FlexibleSize(axis));
}

}  // namespace engine::layout
