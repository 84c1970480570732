#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace framework::UserInputSplitter {

/// Splits a typed line into words at its spaces, except for spaces between double quotes.
std::vector<std::string> Split(std::string_view text);

}  // namespace framework::UserInputSplitter
