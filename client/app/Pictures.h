#pragma once

#include <filesystem>

namespace client {

/// Saves a PNG of each of the `PanelPictures`, in the screen sizes that the game is designed for and in two
/// languages. Needs a server but no display. Throws std::runtime_error when something can't be shown or
/// saved.
void SavePictures(const std::filesystem::path& folder);

}  // namespace client
