#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace framework::UserInputSplitter {

/// Splits a typed line into words at its spaces, except for spaces between double quotes, and removes the
/// quotes around words. If a quote is never closed, the line isn't split at all.
std::vector<std::string> Split(std::string_view text);

}  // namespace framework::UserInputSplitter
