#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"

namespace engine {
struct Pixels;
}

namespace client {

/// A sprite that no file holds, at one pixel for a unit.
engine::SpritePtr SpriteOfPixels(std::string name, std::shared_ptr<const engine::Pixels> pixels);

}  // namespace client
