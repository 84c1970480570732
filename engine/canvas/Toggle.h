#pragma once

#include "engine/canvas/Selectable.h"
#include "engine/canvas/ToggleGroup.h"
#include "engine/data/Event.h"

namespace engine {

/// Is on or off, and changes when tapped.
class Toggle : public Selectable, public IPointerClick {
public:
    static void Describe(Descriptor<Toggle>& d);

    bool IsOn() const { return _isOn; }
    /// Raises ValueChanged when it differs, like a tap.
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
    /// Shows only while it is on.
    Ref<Graphic> _mark;
    /// Lies at the left edge while it is off and at the right one while it is on.
    Ref<Node> _knob;
    /// 1 when all shows that it is on.
    float _progress = 0;
    RoutineHandle _animation;
};

}  // namespace engine
