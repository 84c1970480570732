#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace framework::UserInputSplitter {

/// The words of a typed line. Double quotes keep blanks inside a word.
std::vector<std::string> Split(std::string_view text);

}  // namespace framework::UserInputSplitter
