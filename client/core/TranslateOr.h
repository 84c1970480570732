#pragma once

#include <string>
#include <string_view>

namespace client {

/// The translation of `tag`, or `otherwise` if the tag is empty or has no translation.
std::string TranslateOr(std::string_view tag, const std::string& otherwise);

}  // namespace client
