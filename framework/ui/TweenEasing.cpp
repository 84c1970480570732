/*
 * Turns the elapsed share of a tween, from 0 to 1, into the share of the change to show.
 * EasedValue chooses the formula by type: some are computed by the helpers here, others come from
 * the engine's named curves or from a curve with keys. Results can leave the range from 0 to 1, as
 * they do for the back and elastic types.
 */
#include "framework/ui/TweenEasing.h"

#include <cmath>
#include <numbers>

namespace framework {
namespace {

constexpr float M_PI_X2 = 2 * std::numbers::pi_v<float>;

float EaseInOut(float t, float rate) {
    const float twice = 2 * t;
    return twice < 1 ? 0.5f * std::pow(twice, rate) : 1 - 0.5f * std::pow(2 - twice, rate);
}

/// Oscillates around 0. The swings get larger if `growth` is positive, and smaller if it is negative.
float Swing(float t, float growth, float rate) {
    // A rate of 0 would make the next line divide by zero.
    const float period = rate == 0 ? 0.45f : rate;
    // The shift by a quarter period makes the sine -1 at t = 0, so that ElasticOut starts at -1 +
    // 1 = 0.
    return std::exp2(growth * t) * std::sin((t - period / 4) * M_PI_X2 / period);
}

float ElasticInOut(float t, float rate) {
    const float time = 2 * t - 1;
    // The halves meet at 0.5: at time 0, Swing is -1.
    return time < 0 ? -0.5f * Swing(time, 10, rate) : 1 + 0.5f * Swing(time, -10, rate);
}

/// Overshoots further than the engine's own `Ease::InOutBack`.
float BackInOut(float t) {
    constexpr float OVERSHOOT = 1.70158f * 1.525f;
    const auto half = [](float u, float sign) {
        // For t = 0.25, u is 0.5 and the result about -0.1, so the value first moves backwards.
        return 0.5f * u * u * ((OVERSHOOT + 1) * u + sign * OVERSHOOT);
    };
    return 2 * t < 1 ? half(2 * t, -1) : 1 + half(2 * t - 2, 1);
}

float ExponentialInOut(float t, float rate) {
    const float exponent = (2 * t - 1) * rate;
    return 2 * t < 1 ? 0.5f * std::exp2(exponent) : 0.5f * (2 - std::exp2(-exponent));
}

}  // namespace

TweenEasing TweenEasing::CreateFromCurve(engine::Curve curve) {
    return {EasingType::AnimationCurve, 1, std::move(curve)};
}

float TweenEasing::EasedValue(float t) const {
    using engine::Ease;
    const auto named = [t](Ease ease) { return engine::Easing(ease).At(t); };
    // The swing formulas don't hit both ends exactly, so the elastic types return t itself there.
    const bool isUnderway = t > 0 && t < 1;
    switch (_method) {
        case EasingType::Linear:
            return t;
        case EasingType::EaseIn:
            return std::pow(t, _timeRate);
        case EasingType::EaseOut:
            return _timeRate == 0 ? 1 : std::pow(t, 1 / _timeRate);
        case EasingType::EaseInOut:
            return EaseInOut(t, _timeRate);
        case EasingType::ElasticIn:
            return isUnderway ? -Swing(t - 1, 10, _timeRate) : t;
        case EasingType::ElasticOut:
            return isUnderway ? Swing(t, -10, _timeRate) + 1 : t;
        case EasingType::ElasticInOut:
            return isUnderway ? ElasticInOut(t, _timeRate) : t;
        case EasingType::BounceIn:
            return named(Ease::InBounce);
        case EasingType::BounceOut:
            return named(Ease::OutBounce);
        case EasingType::BounceInOut:
            return named(Ease::InOutBounce);
        case EasingType::BackIn:
            return named(Ease::InBack);
        case EasingType::BackOut:
            return named(Ease::OutBack);
        case EasingType::BackInOut:
            return BackInOut(t);
        case EasingType::SineIn:
            return named(Ease::InSine);
        case EasingType::SineOut:
            return named(Ease::OutSine);
        case EasingType::SineInOut:
            return named(Ease::InOutSine);
        case EasingType::ExponentialIn:
            // 2^-rate isn't 0: with rate 10, the formula would start at about 0.001.
            return t <= 0 ? 0 : std::exp2((t - 1) * _timeRate);
        case EasingType::ExponentialOut:
            return t >= 1 ? 1 : 1 - std::exp2(-_timeRate * t);
        case EasingType::ExponentialInOut:
            return t == 0 || t == 1 ? t : ExponentialInOut(t, _timeRate);
        case EasingType::AnimationCurve:
            // A curve without keys counts as linear.
            return _curve.Keys().empty() ? t : _curve.At(t);
    }
    // Reached only if _method holds a value that the enum doesn't name.
    return 1;
}

}  // namespace framework
