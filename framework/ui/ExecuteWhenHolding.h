#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/data/Event.h"

namespace framework {

/// Raises an event when the player has held this node down for a while.
class ExecuteWhenHolding : public engine::Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    static void Describe(engine::Descriptor<ExecuteWhenHolding>& d);

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;

private:
    void OnDisable() override { StopRoutine(_coroutine); }

    engine::Event<> _onExecute;
    float _openDelaySec = 1;
    engine::RoutineHandle _coroutine;
};

}  // namespace framework
