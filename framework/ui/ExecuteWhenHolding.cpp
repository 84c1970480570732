#include "framework/ui/ExecuteWhenHolding.h"

#include "engine/data/Descriptor.h"
#include "framework/core/Bind.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"

namespace framework {

void ExecuteWhenHolding::Describe(engine::Descriptor<ExecuteWhenHolding>& d) {
    d.Fields<&ExecuteWhenHolding::_onExecute, &ExecuteWhenHolding::_openDelaySec>();
}

void ExecuteWhenHolding::OnPointerDown(engine::PointerEvent& /*event*/) {
    StopRoutine(_coroutine);
    if (auto* const runner = FindService<ICoroutineRunner>())
        _coroutine = runner->ScheduleWithSeconds(Bind(this, [this] { _onExecute.Raise(); }), _openDelaySec);
}

void ExecuteWhenHolding::OnPointerUp(engine::PointerEvent& /*event*/) {
    StopRoutine(_coroutine);
}

}  // namespace framework
