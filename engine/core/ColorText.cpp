/*
 * Reads the digits as one number and splits it into bytes, red first.
 */
#include "engine/core/ColorText.h"

#include <charconv>

namespace engine {

std::optional<Color> ParseColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    std::uint32_t rgba = 0;
    const char* const end = text.data() + text.size();
    // Parsing stops at the first character that isn't a hex digit, so anything short of the end is
    // an error.
    if (std::from_chars(text.data() + 1, end, rgba, 16).ptr != end) return std::nullopt;
    // Appends full alpha: "#FF8000" becomes 0xFF8000FF.
    if (text.size() == 7) rgba = rgba << 8 | 0xFF;
    const auto byte = [rgba](int shift) { return static_cast<std::uint8_t>(rgba >> shift); };
    return Color(Color32(byte(24), byte(16), byte(8), byte(0)));
}

}  // namespace engine
