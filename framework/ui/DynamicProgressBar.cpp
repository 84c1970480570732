#include "framework/ui/DynamicProgressBar.h"

#include <utility>

#include "engine/motion/tween/Tweens.h"

namespace framework {
namespace {

/// Calls a copy, because the callback may call `SetupValue`, which would replace it while it runs.
void Call(const std::function<void()>& action) {
    if (const auto copy = action) copy();
}

}  // namespace

void DynamicProgressBar::Describe(engine::Descriptor<DynamicProgressBar>& d) {
    d.Base<ProgressBar>();
    d.Fields<&DynamicProgressBar::_duration, &DynamicProgressBar::_onProgressBarIsFullSwitch>();
}

void DynamicProgressBar::SetupValue(float currentValue, float targetValue, bool animate) {
    Show(currentValue);
    SetupValue(targetValue, animate);
}

void DynamicProgressBar::SetupValue(float targetValue, bool animate, std::function<void()> onUpdate,
                                    std::function<void()> onEnd, float duration, bool independentTimeScale) {
    _onUpdate = std::move(onUpdate);
    _onEnd = std::move(onEnd);
    _duration = duration;
    if (animate && _currentValue != targetValue) return Animate(targetValue, independentTimeScale);

    _progressAnimation.Pause();
    Show(targetValue);
    Call(_onEnd);
}

void DynamicProgressBar::Animate(float targetValue, bool independentTimeScale) {
    if (_progressAnimation) {
        _progressAnimation.Restart(_currentValue, targetValue, _duration);
    } else {
        _progressAnimation = engine::tween::Value<float>(
            *this, [this] { return _currentValue; }, [this](float value) { Show(value); }, targetValue,
            _duration);
        _progressAnimation.SetKept();
        _progressAnimation.OnUpdate(this, [this] { Call(_onUpdate); });
        _progressAnimation.OnComplete(this, [this] { Call(_onEnd); });
    }
    _progressAnimation.SetRealTime(independentTimeScale);
    _progressAnimation.Play();
}

void DynamicProgressBar::Show(float value) {
    _currentValue = value;
    SetupValue();
    if (_onProgressBarIsFullSwitch) _onProgressBarIsFullSwitch->SetState(_currentValue >= 1);
}

}  // namespace framework
