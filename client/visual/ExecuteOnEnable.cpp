/*
 * Runs the stored function on activation, either directly or through the coroutine runner. A
 * delayed call uses the function that is stored when the delay ends.
 */
#include "client/visual/ExecuteOnEnable.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"

namespace client {

void ExecuteOnEnable::Describe(engine::Descriptor<ExecuteOnEnable>& d) {
    d.Fields<&ExecuteOnEnable::_framesDelay>();
}

void ExecuteOnEnable::OnEnable() {
    // Nothing is scheduled without a function, so one that is set later waits for the next
    // activation.
    if (!_action) return;
    if (_framesDelay < 1) return Execute();
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithFrames(_framesDelay, framework::Bind<&ExecuteOnEnable::Execute>(this));
}

void ExecuteOnEnable::Execute() {
    // Copied, because the function may replace itself.
    if (const auto action = _action) action();
}

}  // namespace client
