#pragma once

#include <filesystem>

namespace client {

/// Saves a PNG of each page that the game can show, in the screen sizes that it is designed for and in two
/// languages, and of each moving scene a strip of frames.
/// Needs no display. Throws std::runtime_error when a picture can't be written.
void SavePictures(const std::filesystem::path& folder);

}  // namespace client
