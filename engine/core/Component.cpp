/*
 * Connects a component to its node, its scene and the engine's routines. The methods check for a
 * missing owner first, because a component can be used before it has one.
 */
#include "engine/core/Component.h"

#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/core/Scene.h"

namespace engine {

Component::~Component() = default;

Engine& Component::GetEngine() const {
    return Engine::Current();
}

std::string Component::Path() const {
    return _owner ? _owner->Path() : std::string();
}

void Component::SetEnabled(bool enabled) {
    if (_isEnabled == enabled) return;
    _isEnabled = enabled;
    // Without an owner, only the flag changes.
    if (!_owner) return;
    _owner->NoteStructureChange();
    if (_owner->GetScene()) _owner->GetScene()->UpdateEnabled(*this);
}

bool Component::IsActiveAndEnabled() const {
    return _isEnabled && !IsDestroyed() && _owner && _owner->IsActive();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    // Checks the node but not the component's own switch, so a disabled component can still start
    // routines.
    if (IsDestroyed() || !_owner || !_owner->IsActive()) return {};
    return GetEngine().GetRoutines().Start(std::move(routine), *this);
}

bool Component::StopRoutine(RoutineHandle& handle) {
    if (!handle) return false;
    // Empties the caller's handle before the routine is stopped.
    GetEngine().GetRoutines().Stop(std::exchange(handle, {}));
    return true;
}

// An override that calls this clears the flag as well.
void Component::Update() {
    _wantsUpdate = false;
}
void Component::LateUpdate() {
    _wantsLateUpdate = false;
}

}  // namespace engine
