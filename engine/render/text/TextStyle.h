#pragma once

#include <string>

#include "engine/core/Math.h"

namespace engine {

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };
/// What happens to text that is too large for its area: it reaches out, ends in "…", or is cut.
enum class TextOverflow { Overflow, Ellipsis, Truncate };

/// The shape of the letters. Lengths are in scene units.
struct TextStyle {
    /// "regular", "bold" or "black".
    std::string face = "regular";
    float size = 32;
    /// Extra room after each character, as a part of the size.
    float letterSpacing = 0;
    /// The distance of lines, as a multiple of the usual one.
    float lineSpacing = 1;
    float outline = 0;
    bool shadow = false;
    Vec2 shadowOffset{0, -2};
    /// How far the shadow's edge fades out; 0 is a hard edge.
    float shadowSoftness = 0;

    bool operator==(const TextStyle&) const = default;
};

/// How a text fills its area.
struct TextFlow {
    bool wrap = true;
    HorizontalAlign horizontal = HorizontalAlign::Left;
    VerticalAlign vertical = VerticalAlign::Top;
    TextOverflow overflow = TextOverflow::Overflow;
    /// Above 0, a text that does not fit shrinks from the style's size down to this one, and never reaches
    /// out.
    float minSize = 0;
    /// Above 0, a text wants no more lines than these, and never reaches out.
    int maxLines = 0;
    /// Whether tags such as <b> have their meaning. Off for everything that players write.
    bool tags = false;

    bool operator==(const TextFlow&) const = default;
};

/// What may change from frame to frame without a new layout.
struct TextPaint {
    static constexpr int ALL = -1;

    /// The colour of letters outside of <color> tags.
    Color color;
    Color outlineColor{0, 0, 0, 1};
    Color shadowColor{0, 0, 0, 0.5f};
    /// Multiplies everything, icons and emoji included; its alpha fades the whole text.
    Color tint;
    /// How many characters show, counted from the start.
    int visibleCharacters = ALL;
};

}  // namespace engine
