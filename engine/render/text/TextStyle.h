#pragma once

#include <string>

#include "engine/core/Math.h"

namespace engine {

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };
/// What happens to text that is too large for its area: it extends beyond the area, ends in "…", or is cut
/// off.
enum class TextOverflow { Overflow, Ellipsis, Truncate };

/// The font, size and effects of a text. Lengths are in scene units.
struct TextStyle {
    /// "regular", "bold", "black" or "headline".
    std::string face = "regular";
    float size = 32;
    /// Additional space after each character, as a fraction of the size. Right-to-left text has none.
    float letterSpacing = 0;
    /// The distance between lines, as a multiple of the usual one.
    float lineSpacing = 1;
    float outline = 0;
    /// The height of the visible side below the letters, which makes them look thick.
    float edge = 0;
    bool shadow = false;
    Vec2 shadowOffset{0, -2};

    bool operator==(const TextStyle&) const = default;
};

/// How a text is arranged in its area.
struct TextFlow {
    bool wrap = true;
    HorizontalAlign horizontal = HorizontalAlign::Left;
    VerticalAlign vertical = VerticalAlign::Top;
    TextOverflow overflow = TextOverflow::Overflow;
    /// The smallest size to which a text shrinks if it doesn't fit into its area, or 0 to keep the style's
    /// size. With a minimum, text that still doesn't fit is cut off, but at least one line remains.
    float minSize = 0;
    /// The largest number of lines, or 0 for any number. With a limit, text that doesn't fit into its area is
    /// cut off, too, but at least one line remains.
    int maxLines = 0;
    /// Whether tags such as <b> are interpreted. If they are, text from players must be escaped with
    /// EscapeRichText.
    bool tags = false;

    bool operator==(const TextFlow&) const = default;
};

/// The properties that can change from frame to frame without a new layout.
struct TextPaint {
    static constexpr int ALL = -1;

    /// The colour of text without <color> tags.
    Color color;
    /// Makes a gradient: multiplies `color` at the lower edge of each line, with less effect further up.
    /// White means no gradient.
    Color shade;
    Color edgeColor{0, 0, 0, 1};
    Color outlineColor{0, 0, 0, 1};
    Color shadowColor{0, 0, 0, 0.5f};
    /// Multiplies all colours, even those of icons and emoji. Its alpha fades the whole text.
    Color tint;
    /// How many characters are shown, counted from the start.
    int visibleCharacters = ALL;
};

}  // namespace engine
