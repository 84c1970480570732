#include "engine/render/WindowArea.h"

#include <algorithm>

namespace engine {
namespace {

/// The height of a tall title bar. Desktops add it to the window's own height and move the window down by it.
constexpr int TITLE_BAR = 40;
/// The largest fraction of the available width and height that an enlarged window uses.
constexpr float ENLARGED_FRACTION = 0.75f;

}  // namespace

PixelRect WindowArea(int width, int height, const PixelRect& free) {
    const float room = std::min(static_cast<float>(free.width) / static_cast<float>(width),
                                static_cast<float>(free.height - 2 * TITLE_BAR) / static_cast<float>(height));
    const float scale = room < 1 ? room : std::max(1.0f, ENLARGED_FRACTION * room);
    const int scaledWidth = static_cast<int>(static_cast<float>(width) * scale);
    const int scaledHeight = static_cast<int>(static_cast<float>(height) * scale);
    return {free.x + (free.width - scaledWidth) / 2, free.y + (free.height - scaledHeight) / 2, scaledWidth,
            scaledHeight};
}

}  // namespace engine
