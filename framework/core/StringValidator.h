#pragma once

#include <string>

namespace framework::StringValidator {

/// Puts "|" in place of everything that is no valid UTF-8, such as a lone half of a surrogate pair.
std::string GetUTF8OnlyString(std::string text);

}  // namespace framework::StringValidator
