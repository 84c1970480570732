#pragma once

#include "engine/render/Renderer.h"

namespace engine {

/// Returns the area for a new window of this size: in the middle of `free`, the part of the desktop that
/// windows can use, with the title bar visible. The window is smaller if there isn't enough space, and larger
/// if there is plenty.
PixelRect WindowArea(int width, int height, const PixelRect& free);

}  // namespace engine
