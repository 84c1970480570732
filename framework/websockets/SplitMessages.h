#pragma once

#include <string_view>
#include <vector>

namespace framework {

/// Splits a frame into its messages and leaves out empty ones. If `separator` is empty, the whole frame is
/// one message.
std::vector<std::string_view> SplitMessages(std::string_view frame, std::string_view separator);

}  // namespace framework
