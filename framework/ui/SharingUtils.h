#pragma once

#include <string>

namespace framework::SharingUtils {

/// Lets the player send a text with another app. `title` and `message` must not be empty.
void Share(const std::string& title, const std::string& message);

}  // namespace framework::SharingUtils
