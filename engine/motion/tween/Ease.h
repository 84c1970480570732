#pragma once

#include <memory>

#include "engine/data/Curve.h"
#include "engine/data/EnumNames.h"

namespace engine {

/// How a change is spread over its time. "In" starts slowly, "out" ends slowly; back and elastic ones go
/// beyond the end on their way.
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

/// An ease by name, or a curve drawn by hand. Data states either.
class Easing {
public:
    Easing() = default;
    Easing(Ease ease) : _ease(ease) {}
    Easing(Curve curve) : _curve(std::make_shared<const Curve>(std::move(curve))) {}

    /// The share of the change that is done after this share of the time. A named ease is at 0 and 1 at the
    /// ends.
    float At(float time) const;

private:
    /// Where nobody says otherwise.
    Ease _ease = Ease::OutQuad;
    std::shared_ptr<const Curve> _curve;
};

template <>
struct Codec<Easing> {
    static void Read(Easing& value, const Json& json, DataReader& reader);
};

}  // namespace engine
