#pragma once

#include "engine/canvas/Selectable.h"
#include "engine/canvas/ToggleGroup.h"
#include "engine/data/Event.h"

namespace engine {

/// A switch that the player turns on and off by tapping it.
class Toggle : public Selectable, public IPointerClick {
public:
    static void Describe(Descriptor<Toggle>& d);

    bool IsOn() const { return _isOn; }
    /// Raises ValueChanged if the state changes, as a tap does.
    void SetIsOn(bool isOn) { Set(isOn, true); }
    void SetIsOnWithoutNotify(bool isOn) { Set(isOn, false); }

    ToggleGroup* Group() const { return _group.Get(); }
    void SetGroup(ToggleGroup* group) { _group = group; }

    Event<bool>& ValueChanged() { return _valueChanged; }

    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnEnable() override;

private:
    void Set(bool isOn, bool notifies);
    Routine Animate();
    void ShowProgress(float progress);

    bool _isOn = false;
    Ref<ToggleGroup> _group;
    Event<bool> _valueChanged;
    /// Only visible while the toggle is on.
    Ref<Graphic> _mark;
    /// At the left edge while the toggle is off, and at the right edge while it is on.
    Ref<Node> _knob;
    /// The progress of the animation: 0 looks off, 1 looks on.
    float _progress = 0;
    RoutineHandle _animation;
};

}  // namespace engine
