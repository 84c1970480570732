/*
 * Calculates how far a change has progressed at a given time. `Easing::At` asks the custom curve
 * if there is one; otherwise it handles both ends itself and leaves the rest to `Evaluate`. That
 * function derives three variants from each family's "in" function by mirroring it.
 */
#include "engine/motion/tween/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float PI = std::numbers::pi_v<float>;

float Sine(float t) {
    return 1 - std::cos(t * PI / 2);
}

template <int N>
float Power(float t) {
    float result = t;
    for (int i = 1; i < N; ++i) result *= t;
    return result;
}

float Expo(float t) {
    return std::exp2(10 * (t - 1));
}

float Circ(float t) {
    return 1 - std::sqrt(1 - t * t);
}

float Back(float t) {
    constexpr float OVERSHOOT = 1.70158f;
    return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
}

float Elastic(float t) {
    constexpr float PERIOD = 0.3f;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - PERIOD / 4) * 2 * PI / PERIOD);
}

/// Bounces that get higher towards the end.
float Bounce(float t) {
    constexpr float WIDTH = 2.75f;
    const float left = 1 - t;
    const auto hop = [left](float middle, float floor) {
        const float x = left - middle / WIDTH;
        return 1 - (WIDTH * WIDTH * x * x + floor);
    };
    if (left < 1 / WIDTH) return hop(0, 0);
    if (left < 2 / WIDTH) return hop(1.5f, 0.75f);
    if (left < 2.5f / WIDTH) return hop(2.25f, 0.9375f);
    return hop(2.625f, 0.984375f);
}

/// In the order of the enum. Each function is the "in" version, from which "out" and "in out" are derived.
constexpr float (*FAMILIES[])(float) = {Sine, Power<2>, Power<3>, Power<4>, Power<5>,
                                        Expo, Circ,     Back,     Elastic,  Bounce};

float Evaluate(Ease ease, float t) {
    if (ease == Ease::Linear) return t;
    // Linear has no family, so counting starts after it. `OutCubic` is 8, which gives index 7:
    // family 7 / 3 = 2 is `Power<3>`, and 7 % 3 = 1 selects "out".
    const int index = static_cast<int>(ease) - 1;
    const auto in = FAMILIES[index / 3];
    switch (index % 3) {
        case 0:
            return in(t);
        case 1:
            return 1 - in(1 - t);
        default:
            return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
    }
}

}  // namespace

float Easing::At(float time) const {
    if (_curve) return _curve->At(time);
    // Some formulas miss the ends slightly: `Expo(0)` is 2^-10, not 0.
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    return Evaluate(_ease, time);
}

void Codec<Easing>::Read(Easing& value, const Json& json, DataReader& reader) {
    // Comparing the error counts shows whether this value was read without errors. If not, `value`
    // keeps what it had.
    const int errors = reader.ErrorCount();
    if (json.Is(Json::Kind::List)) {
        Curve curve;
        Codec<Curve>::Read(curve, json, reader);
        if (reader.ErrorCount() == errors) value = std::move(curve);
    } else {
        Ease ease{};
        Codec<Ease>::Read(ease, json, reader);
        if (reader.ErrorCount() == errors) value = ease;
    }
}

}  // namespace engine
