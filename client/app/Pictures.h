#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace client {

/// Saves a PNG of each of the `PanelPictures`, on two phones and a tablet, in each language; with names
/// only those. Needs a server but no display. Throws std::runtime_error when something can't be shown or
/// saved.
void SavePictures(const std::filesystem::path& folder, const std::vector<std::string>& names = {});

}  // namespace client
