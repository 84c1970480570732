#pragma once

#include <functional>

#include "engine/motion/tween/ValueTween.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/ProgressBar.h"

namespace framework {

/// A bar that moves to its value.
class DynamicProgressBar : public ProgressBar {
public:
    static void Describe(engine::Descriptor<DynamicProgressBar>& d);

    float Duration() const { return _duration; }

    /// Shows the first value at once and goes on to the other.
    void SetupValue(float currentValue, float targetValue, bool animate);
    /// Goes on from where it is. The calls are made after each change and at the end.
    void SetupValue(float targetValue, bool animate, std::function<void()> onUpdate = {},
                    std::function<void()> onEnd = {}, float duration = 1, bool independentTimeScale = false);

protected:
    /// May go beyond 1.
    float CurrentValue() const { return _currentValue; }
    /// Brings the bar in line with the current value.
    virtual void SetupValue() { SetValue(_currentValue); }

private:
    void Animate(float targetValue, bool independentTimeScale);
    void Show(float value);

    float _duration = 1;
    /// In state 1 while the bar is full.
    engine::Ref<MultiSwitch> _onProgressBarIsFullSwitch;
    engine::ValueTween<float> _progressAnimation;
    std::function<void()> _onUpdate;
    std::function<void()> _onEnd;
    float _currentValue = -1;
};

}  // namespace framework
