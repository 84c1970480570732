#pragma once

#include <string>
#include <string_view>

namespace framework::CultureText {

/// Whether `a` comes before `b` in a sorted list, by the rules of the device's locale.
bool IsBefore(std::string_view a, std::string_view b);

/// Ignores case.
bool StartsWith(std::string_view text, std::string_view beginning);

/// Returns the first character in upper case, or a space if the text is empty.
std::string Initial(std::string_view text);

}  // namespace framework::CultureText
