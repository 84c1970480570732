#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/data/Codec.h"

namespace engine {

/// A colour that changes from 0 to 1. Colour and transparency have keys of their own.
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
    /// The keys in any order; the alpha of colour keys doesn't count.
    Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

    /// White and opaque where there are no keys.
    Color At(float time) const;
    const std::vector<ColorKey>& Colors() const { return _colors; }
    bool operator==(const Gradient&) const = default;

private:
    std::vector<ColorKey> _colors;
    std::vector<AlphaKey> _alphas;
};

/// One colour, a list of colours at even distances, or a list of keys [time, colour].
template <>
struct Codec<Gradient> {
    static void Read(Gradient& value, const Json& json, DataReader& reader);
    static bool IsMissing(const Gradient& value) { return value.Colors().empty(); }
};

}  // namespace engine
