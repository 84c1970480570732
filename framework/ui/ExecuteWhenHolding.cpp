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
    Cancel();
    auto* const runner = FindService<ICoroutineRunner>();
    if (!runner) return;
    _coroutine = runner->ScheduleWithSeconds(Bind(this, [this] { _onExecute.Raise(); }), _openDelaySec);
}

void ExecuteWhenHolding::OnPointerUp(engine::PointerEvent& /*event*/) {
    Cancel();
}

void ExecuteWhenHolding::Cancel() {
    if (auto* const runner = FindService<ICoroutineRunner>()) runner->Stop(_coroutine);
}

}  // namespace framework
