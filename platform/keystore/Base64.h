#pragma once

#include <string>
#include <string_view>

namespace platform::Base64 {

std::string Encode(std::string_view bytes);
/// Empty for what is no Base64.
std::string Decode(std::string_view text);

}  // namespace platform::Base64
