#pragma once

#include "engine/render/Renderer.h"

namespace engine {

/// Returns where to open a window of this size on a desktop that leaves the area `free` to windows: in its
/// middle, with the title bar visible. The window is smaller if there isn't enough space, and larger on
/// screens with a high resolution.
PixelRect WindowArea(int width, int height, const PixelRect& free);

}  // namespace engine
