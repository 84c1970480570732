#pragma once

#include <string_view>

namespace client {

/// Whether the text is a single mail address, without a name or spaces.
bool IsMailAddress(std::string_view text);

}  // namespace client
