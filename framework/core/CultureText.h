#pragma once

#include <string>
#include <string_view>

namespace framework::CultureText {

/// Whether a name stands before another one in lists, as people sort them where the player lives.
bool IsBefore(std::string_view a, std::string_view b);

/// Capital and small letters are the same.
bool StartsWith(std::string_view text, std::string_view beginning);

/// The first character as a capital; a blank when there is none.
std::string Initial(std::string_view text);

}  // namespace framework::CultureText
