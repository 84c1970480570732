#pragma once

#include <functional>

#include "client/hud/PositionAnimationHelper.h"
#include "engine/motion/animator/Animator.h"

namespace client {

/// Flies a marker to a fixed place. The flight is defined by the clip that the animator plays on "show": the
/// clip moves the progress of the `PositionAnimationHelper` from 0 to 1 and calls `OnFinished` at the end.
class StatsAnimator final : public engine::Component {
public:
    static void Describe(engine::Descriptor<StatsAnimator>& d);

    /// `startScreenPosition` is in pixels. `onFinishOnce` is called once; a new flight drops the callback of
    /// an unfinished one.
    void Animate(engine::Vec2 startScreenPosition, std::function<void()> onFinishOnce);
    void OnFinished();

private:
    engine::Ref<engine::Node> _destination;
    engine::Ref<engine::Animator> _animator;
    /// Must move a node with the same parent as `_destination`, because both positions are relative to that
    /// parent.
    engine::Ref<PositionAnimationHelper> _positionAnimationHelper;

    std::function<void()> _onFinishOnce;
};

}  // namespace client
