#pragma once

#include <string>
#include <string_view>

namespace platform::Base64 {

std::string Encode(std::string_view bytes);
/// Returns an empty string if `text` can't be decoded.
std::string Decode(std::string_view text);

}  // namespace platform::Base64
