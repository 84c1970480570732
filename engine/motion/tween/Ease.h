#pragma once

#include <memory>

#include "engine/data/Curve.h"
#include "engine/data/EnumNames.h"

namespace engine {

/// How the speed of a change varies over time. "In" starts slowly, "out" ends slowly. "Back" and "elastic" go
/// beyond the start or end value on the way, and "bounce" bounces off it.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce
};

template <>
struct EnumNames<Ease> {
    static constexpr std::pair<std::string_view, Ease> VALUES[] = {
        {"linear", Ease::Linear},          {"inSine", Ease::InSine},
        {"outSine", Ease::OutSine},        {"inOutSine", Ease::InOutSine},
        {"inQuad", Ease::InQuad},          {"outQuad", Ease::OutQuad},
        {"inOutQuad", Ease::InOutQuad},    {"inCubic", Ease::InCubic},
        {"outCubic", Ease::OutCubic},      {"inOutCubic", Ease::InOutCubic},
        {"inQuart", Ease::InQuart},        {"outQuart", Ease::OutQuart},
        {"inOutQuart", Ease::InOutQuart},  {"inQuint", Ease::InQuint},
        {"outQuint", Ease::OutQuint},      {"inOutQuint", Ease::InOutQuint},
        {"inExpo", Ease::InExpo},          {"outExpo", Ease::OutExpo},
        {"inOutExpo", Ease::InOutExpo},    {"inCirc", Ease::InCirc},
        {"outCirc", Ease::OutCirc},        {"inOutCirc", Ease::InOutCirc},
        {"inBack", Ease::InBack},          {"outBack", Ease::OutBack},
        {"inOutBack", Ease::InOutBack},    {"inElastic", Ease::InElastic},
        {"outElastic", Ease::OutElastic},  {"inOutElastic", Ease::InOutElastic},
        {"inBounce", Ease::InBounce},      {"outBounce", Ease::OutBounce},
        {"inOutBounce", Ease::InOutBounce}};
};

/// A named ease or a custom curve. Data can use either.
class Easing {
public:
    Easing() = default;
    Easing(Ease ease) : _ease(ease) {}
    Easing(Curve curve) : _curve(std::make_shared<const Curve>(std::move(curve))) {}

    /// Returns how much of the change is done, as a fraction, after this fraction of the time. A named ease
    /// is exactly 0 at the start and 1 at the end.
    float At(float time) const;

private:
    Ease _ease = Ease::OutQuad;
    std::shared_ptr<const Curve> _curve;
};

template <>
struct Codec<Easing> {
    static void Read(Easing& value, const Json& json, DataReader& reader);
};

}  // namespace engine
