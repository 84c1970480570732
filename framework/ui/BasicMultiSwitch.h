#pragma once

#include "framework/ui/MultiSwitch.h"

namespace framework {

/// A switch that stores its state and can start with a default one.
class BasicMultiSwitch : public MultiSwitch {
public:
    static void Describe(engine::Descriptor<BasicMultiSwitch>& d);

    using MultiSwitch::SetState;
    int State() const override { return _state; }
    void SetState(int value, Mode animationMode = Mode::Default) final;

protected:
    /// Shows the state. Also called if the state hasn't changed.
    virtual void SetStateInternal(int oldValue, int newValue, Mode animationMode) = 0;

    /// Sets the default state, unless another state has already been set.
    void Awake() override;

    int _state = -1;

private:
    /// -1 for no default.
    int _defaultValueOnAwake = -1;
};

}  // namespace framework
