#pragma once

#include <cstdint>

#include "engine/motion/tween/Ease.h"

namespace framework {

enum class EasingType : std::int32_t {
    Linear,
    EaseIn,
    EaseOut,
    EaseInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
    BounceIn,
    BounceOut,
    BounceInOut,
    BackIn,
    BackOut,
    BackInOut,
    SineIn,
    SineOut,
    SineInOut,
    ExponentialIn,
    ExponentialOut,
    ExponentialInOut,
    AnimationCurve
};

/// An easing curve. `timeRate` determines how steep the `Ease` and `Exponential` types are, and is the period
/// of the `Elastic` ones. The other types ignore it.
class TweenEasing {
public:
    static TweenEasing CreateSimple(EasingType method, float timeRate) { return {method, timeRate, {}}; }
    static TweenEasing CreateFromCurve(engine::Curve curve);

    float EasedValue(float timeNormalized) const;

private:
    TweenEasing(EasingType method, float timeRate, engine::Curve curve)
        : _method(method), _timeRate(timeRate), _curve(std::move(curve)) {}

    EasingType _method;
    float _timeRate;
    engine::Curve _curve;
};

}  // namespace framework
