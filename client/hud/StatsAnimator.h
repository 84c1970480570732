#pragma once

#include <functional>

#include "client/hud/PositionAnimationHelper.h"
#include "engine/motion/animator/Animator.h"

namespace client {

/// Flies one marker to a fixed place. How it flies is up to the clip that its animator plays on "show": the
/// clip moves the helper's progress from 0 to 1 and calls OnFinished at its end.
class StatsAnimator final : public engine::Component {
public:
    static void Describe(engine::Descriptor<StatsAnimator>& d);

    /// From a point on the screen, in pixels. The call is made once; it replaces that of an earlier flight.
    void Animate(engine::Vec2 startScreenPosition, std::function<void()> onFinishOnce);
    void OnFinished();

private:
    engine::Ref<engine::Node> _destination;
    engine::Ref<engine::Animator> _animator;
    /// Moves a neighbour of the destination.
    engine::Ref<PositionAnimationHelper> _positionAnimationHelper;

    std::function<void()> _onFinishOnce;
};

}  // namespace client
