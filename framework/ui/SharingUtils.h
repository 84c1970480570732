#pragma once

#include <string>

namespace framework::SharingUtils {

/// Lets the player choose an app with which to share the message. `title` and `message` must not be empty.
void Share(const std::string& title, const std::string& message);

}  // namespace framework::SharingUtils
