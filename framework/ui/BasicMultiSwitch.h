#pragma once

#include "framework/ui/MultiSwitch.h"

namespace framework {

/// A switch that knows its state, and may begin with one.
class BasicMultiSwitch : public MultiSwitch {
public:
    static void Describe(engine::Descriptor<BasicMultiSwitch>& d);

    using MultiSwitch::SetState;
    int State() const override { return _state; }
    void SetState(int value, Mode animationMode = Mode::Default) final;

protected:
    /// Shows the state. Also called when it hasn't changed.
    virtual void SetStateInternal(int oldValue, int newValue, Mode animationMode) = 0;

    /// What somebody has shown before goes before the state to begin with.
    void Awake() override;

    int _state = -1;

private:
    /// -1 for none.
    int _defaultValueOnAwake = -1;
};

}  // namespace framework
