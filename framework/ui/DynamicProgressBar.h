#pragma once

#include <functional>

#include "engine/motion/tween/ValueTween.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/ProgressBar.h"

namespace framework {

/// A progress bar that can move to a new value smoothly.
class DynamicProgressBar : public ProgressBar {
public:
    static void Describe(engine::Descriptor<DynamicProgressBar>& d);

    float Duration() const { return _duration; }

    /// Shows `currentValue` at once, then moves on to `targetValue`.
    void SetupValue(float currentValue, float targetValue, bool animate);
    /// Moves on from the value that is shown now. `onUpdate` is called after each step of the animation, and
    /// `onEnd` when the target is reached, even without an animation.
    void SetupValue(float targetValue, bool animate, std::function<void()> onUpdate = {},
                    std::function<void()> onEnd = {}, float duration = 1, bool independentTimeScale = false);

protected:
    /// The value can be greater than 1.
    float CurrentValue() const { return _currentValue; }
    /// Updates the bar to show the current value.
    virtual void SetupValue() { SetValue(_currentValue); }

private:
    void Animate(float targetValue, bool independentTimeScale);
    void Show(float value);

    /// The length of the animation in seconds. `SetupValue` replaces it each time.
    float _duration = 1;
    /// A switch that is set to state 1 when the value is 1 or more, otherwise to 0.
    engine::Ref<MultiSwitch> _onProgressBarIsFullSwitch;
    engine::ValueTween<float> _progressAnimation;
    std::function<void()> _onUpdate;
    std::function<void()> _onEnd;
    float _currentValue = -1;
};

}  // namespace framework
