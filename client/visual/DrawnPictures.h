#pragma once

#include <memory>
#include <string>

#include "engine/core/Routine.h"

namespace engine {
struct Pixels;
}

/// Pictures that are created while the game is running.
namespace client {

/// Saves a picture as a PNG among the app's files. Uses a background thread, because this can take longer
/// than a frame.
void SavePicture(const std::string& file, std::shared_ptr<const engine::Pixels> pixels);
/// Removes the oldest files of a folder, so that it doesn't grow forever. If the game's content has changed
/// since they were drawn, removes all of them. Don't use files of this folder before the returned wait has
/// ended: a picture on screen may have to be read again later, and its file would be gone.
engine::Until RemoveOldPictures(const std::string& folder);

}  // namespace client
