#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace client {

/// Saves all `PanelPictures` as PNG files, or only those in `names`, for two phones and a tablet and in each
/// language. Needs a server but no display. Throws std::runtime_error if something can't be shown or saved.
void SavePictures(const std::filesystem::path& folder, const std::vector<std::string>& names = {});

}  // namespace client
