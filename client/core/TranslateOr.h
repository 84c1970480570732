#pragma once

#include <string>
#include <string_view>

namespace client {

/// The text of a tag, or the other one when the tag is empty or has none.
std::string TranslateOr(std::string_view tag, const std::string& otherwise);

}  // namespace client
