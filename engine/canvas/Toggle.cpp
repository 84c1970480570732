/*
 * Switches the state at once and lets the picture follow. Taps and setters go through Set, which
 * starts a routine that moves the progress towards the current state. The routine reads the state
 * anew in each step, so a change halfway simply reverses it and needs no second routine.
 */
#include "engine/canvas/Toggle.h"

#include "engine/canvas/Graphic.h"
#include "engine/core/Engine.h"

namespace engine {
namespace {

constexpr float CHANGE_SECONDS = 0.12f;

}  // namespace

void Toggle::Describe(Descriptor<Toggle>& d) {
    d.Base<Selectable>();
    d.Property("isOn", &Toggle::IsOn, &Toggle::SetIsOnWithoutNotify);
    d.Field("group", &Toggle::_group);
    d.Field("mark", &Toggle::_mark);
    d.Field("knob", &Toggle::_knob);
    d.Event("onValueChanged", &Toggle::_valueChanged);
    d.Methods<&Toggle::SetIsOn>();
}

void Toggle::OnPointerClick(PointerEvent& /*event*/) {
    if (!IsActiveAndEnabled() || !IsInteractable()) return;
    if (_isOn && _group && !_group->AllowsSwitchOff()) return;
    SetIsOn(!_isOn);
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    // Jumps to the final look, because no animation runs for changes made while the toggle was
    // inactive.
    ShowProgress(_isOn ? 1.0f : 0.0f);
}

void Toggle::Set(bool isOn, bool notifies) {
    if (_isOn == isOn) return;
    _isOn = isOn;
    if (IsActiveAndEnabled() && !GetEngine().GetRoutines().IsRunning(_animation))
        _animation = StartRoutine(Animate());
    if (isOn && _group) {
        // The recursion ends after one level, since switching off never reaches this branch. The
        // others raise their events before this toggle raises its own.
        for (Toggle* other : _group->Toggles())
            if (other != this) other->Set(false, notifies);
    }
    if (notifies) _valueChanged.Raise(isOn);
}

Routine Toggle::Animate() {
    while (_progress != (_isOn ? 1.0f : 0.0f)) {
        // Real time keeps the animation running while game time stands still.
        const float step = GetEngine().GetClock().RealDelta() / CHANGE_SECONDS;
        ShowProgress(std::clamp(_progress + (_isOn ? step : -step), 0.0f, 1.0f));
        co_await NextFrame();
    }
}

void Toggle::ShowProgress(float progress) {
    _progress = progress;
    // Starts and ends gently: a progress of 0.25 gives about 0.16, and 0.5 stays 0.5.
    const float eased = progress * progress * (3 - 2 * progress);
    if (_mark) _mark->SetTint(Color().WithAlpha(eased));
    if (!_knob) return;
    // Moving the pivot along with the anchors keeps the knob inside its parent's edges at both
    // ends.
    _knob->SetAnchors({eased, _knob->AnchorMin().y}, {eased, _knob->AnchorMax().y});
    _knob->SetPivot({eased, _knob->Pivot().y});
}

}  // namespace engine
