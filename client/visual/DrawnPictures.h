#pragma once

#include <memory>
#include <string>

#include "engine/core/Routine.h"
#include "engine/render/Texture.h"

namespace engine {
struct Pixels;
}

/// Pictures that are made while the game runs.
namespace client {

/// At one pixel for a unit.
engine::SpritePtr SpriteOfPixels(std::string name, std::shared_ptr<const engine::Pixels> pixels);
/// Among the app's files, as PNG. Beside the main thread: it takes longer than a frame may.
void SavePicture(const std::string& file, std::shared_ptr<const engine::Pixels> pixels);
/// Removes the oldest files of a folder, so that it doesn't grow for ever. Nobody may open one before that
/// has ended: what is shown is read again now and then.
engine::Until RemoveOldPictures(const std::string& folder);

}  // namespace client
