#pragma once

#include <string>

#include "engine/data/Descriptor.h"
#include "engine/render/text/TextStyle.h"

namespace engine {

/// The appearance of a text, usually defined in the theme. The size, the outline, the edge and the shadow are
/// in scene units.
struct LabelStyle {
    static void Describe(Descriptor<LabelStyle>& d);

    /// "regular", "bold", "black" or "headline".
    std::string face = "regular";
    float size = 26;
    Color color;
    /// Makes a gradient: multiplies the label's colour at the lower edge of each line, with less effect
    /// further up. White means no gradient.
    Color shade;
    float outline = 0;
    Color outlineColor{0, 0, 0, 1};
    /// The height of the visible side below the letters, which makes them look thick. The shadow should be
    /// longer, so that the outline surrounds the edge, too.
    float edge = 0;
    Color edgeColor{0, 0, 0, 1};
    /// The distance of the shadow below the text.
    float shadow = 0;
    Color shadowColor{0, 0, 0, 0.5f};
    float letterSpacing = 0;
    float lineSpacing = 1;

    /// Returns the part of the style that affects the shape and position of the letters, but not their
    /// colours.
    TextStyle Shape() const;

    bool operator==(const LabelStyle&) const = default;
};

/// Reads a style of the theme, such as "@title", or an object whose fields change the current style.
template <>
struct Codec<LabelStyle> {
    static void Read(LabelStyle& value, const Json& json, DataReader& reader);
};

}  // namespace engine
