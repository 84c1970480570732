#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace framework {

/// The base class of progress bars, which display a fraction from 0 to 1.
class ProgressBarBase : public engine::Component {
public:
    virtual float Value() const = 0;
    virtual void SetValue(float value) = 0;
};

/// Stretches its fill over a fraction of the fill's parent.
class ProgressBar : public ProgressBarBase {
public:
    static void Describe(engine::Descriptor<ProgressBar>& d);

    /// -1 until a value is set, by `SetValue` or by the first activation, which sets the initial value.
    float Value() const override { return _value; }
    void SetValue(float value) override;

protected:
    void Awake() override;

private:
    float _initialValue = 0;
    engine::Ref<engine::Node> _foregroundTransform;
    float _value = -1;
};

}  // namespace framework
