/*
 * Starts a marker's flight from a point on the screen to `_destination` and reports its end.
 * `Animate` converts the start, stores the callback and triggers the clip, which later leads to
 * `OnFinished`.
 */
#include "client/hud/StatsAnimator.h"

#include <utility>

#include "engine/render/View.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace client {

void StatsAnimator::Describe(engine::Descriptor<StatsAnimator>& d) {
    d.RequiredFields<&StatsAnimator::_animator, &StatsAnimator::_positionAnimationHelper>();
    d.Fields<&StatsAnimator::_destination>();
    d.Methods<&StatsAnimator::OnFinished>();
}

void StatsAnimator::Animate(engine::Vec2 startScreenPosition, std::function<void()> onFinishOnce) {
    const engine::Node* const parent = _destination ? _destination->Parent() : nullptr;
    if (!parent) {
        if (auto* const log = framework::Services::Log())
            log->Warning("cannot get rect transforms data", &Owner());
        return;
    }
    const auto start = engine::View::Main().ToLocal(*parent, startScreenPosition);
    // If the screen point can't be converted, the flight starts at the parent's origin.
    _positionAnimationHelper->Setup(start.value_or(engine::Vec2()), _destination->LocalPosition().XY());
    _onFinishOnce = std::move(onFinishOnce);
    _animator->SetTrigger("show");
}

void StatsAnimator::OnFinished() {
    // Empty the member before the call, as the callback may start another flight and store a new
    // one.
    if (const auto onFinish = std::exchange(_onFinishOnce, nullptr)) onFinish();
}

}  // namespace client
