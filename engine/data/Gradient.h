#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/data/Codec.h"

namespace engine {

/// A colour that changes over a time from 0 to 1. Colour and alpha have separate keys.
class Gradient {
public:
    struct ColorKey {
        float time = 0;
        Color color;
        bool operator==(const ColorKey&) const = default;
    };
    struct AlphaKey {
        float time = 0;
        float alpha = 1;
        bool operator==(const AlphaKey&) const = default;
    };

    Gradient() = default;
    /// The keys may be in any order. The alpha of colour keys is ignored.
    Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

    /// The colour is white without colour keys and opaque without alpha keys.
    Color At(float time) const;
    const std::vector<ColorKey>& Colors() const { return _colors; }
    bool operator==(const Gradient&) const = default;

private:
    std::vector<ColorKey> _colors;
    std::vector<AlphaKey> _alphas;
};

/// A single colour, a list of evenly spaced colours, or a list of keys [time, colour].
template <>
struct Codec<Gradient> {
    static void Read(Gradient& value, const Json& json, DataReader& reader);
    static bool IsMissing(const Gradient& value) { return value.Colors().empty(); }
};

}  // namespace engine
