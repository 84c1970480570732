#pragma once

#include <string>

namespace framework::StringValidator {

/// Replaces everything that isn't valid UTF-8, such as a lone surrogate, with "|".
std::string GetUTF8OnlyString(std::string text);

}  // namespace framework::StringValidator
