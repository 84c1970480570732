#pragma once

#include <string>

#include "engine/data/Descriptor.h"
#include "engine/render/text/TextStyle.h"

namespace engine {

/// The look of a text as the theme states it. Widths are in scene units.
struct LabelStyle {
    static void Describe(Descriptor<LabelStyle>& d);

    /// "regular", "bold" or "black".
    std::string face = "regular";
    float size = 26;
    Color color;
    float outline = 0;
    Color outlineColor{0, 0, 0, 1};
    /// How far the shadow falls, straight down.
    float shadow = 0;
    Color shadowColor{0, 0, 0, 0.5f};
    float letterSpacing = 0;
    float lineSpacing = 1;

    /// The part that decides about the shape of the letters.
    TextStyle Shape() const;

    bool operator==(const LabelStyle&) const = default;
};

/// A style of the theme such as "@title", or fields that change the present style.
template <>
struct Codec<LabelStyle> {
    static void Read(LabelStyle& value, const Json& json, DataReader& reader);
};

}  // namespace engine
