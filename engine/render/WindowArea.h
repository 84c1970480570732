#pragma once

#include "engine/render/Renderer.h"

namespace engine {

/// Where a window of the wished size opens on a desktop that leaves `free` to windows: in its middle, with
/// the title bar in sight. It is smaller where there is less room, and larger on screens with many fine
/// pixels.
PixelRect WindowArea(int width, int height, const PixelRect& free);

}  // namespace engine
