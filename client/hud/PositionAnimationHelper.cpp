/*
 * Places a node between two points according to an animated progress: `Setup` stores the points
 * and jumps to the first, and `LateUpdate` repositions the node from then on.
 */
#include "client/hud/PositionAnimationHelper.h"

#include <algorithm>

namespace client {

void PositionAnimationHelper::Describe(engine::Descriptor<PositionAnimationHelper>& d) {
    using Helper = PositionAnimationHelper;
    d.RequiredFields<&Helper::_rectTransform>();
    d.Fields<&Helper::_lerp, &Helper::_startPosition, &Helper::_endPosition>();
}

void PositionAnimationHelper::Setup(engine::Vec2 startPosition, engine::Vec2 endPosition) {
    _startPosition = startPosition;
    _endPosition = endPosition;
    MoveTo(startPosition);
}

void PositionAnimationHelper::LateUpdate() {
    // A progress outside 0 to 1 stays at the nearer end.
    MoveTo(_startPosition + (_endPosition - _startPosition) * std::clamp(_lerp, 0.0f, 1.0f));
}

void PositionAnimationHelper::MoveTo(engine::Vec2 position) {
    // Keep the node's own depth.
    _rectTransform->SetLocalPosition({position, _rectTransform->LocalPosition().z});
}

}  // namespace client
