#include "framework/ui/CloseWithDelay.h"

#include "engine/core/Engine.h"

namespace framework {

void CloseWithDelay::Describe(engine::Descriptor<CloseWithDelay>& d) {
    d.Fields<&CloseWithDelay::_delaySeconds, &CloseWithDelay::_useUnscaledTime>();
}

void CloseWithDelay::Update() {
    const engine::Clock& clock = GetEngine().GetClock();
    _timer += _useUnscaledTime ? clock.RealDelta() : clock.Delta();
    if (_timer >= _delaySeconds) Owner().SetActive(false);
}

}  // namespace framework
