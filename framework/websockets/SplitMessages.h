#pragma once

#include <string_view>
#include <vector>

namespace framework {

/// The messages that a frame holds, without the empty ones. Without a separator the whole frame is one.
std::vector<std::string_view> SplitMessages(std::string_view frame, std::string_view separator);

}  // namespace framework
