#pragma once

#include <string_view>

namespace client {

/// Whether `text` is a mail address and nothing else.
bool IsMailAddress(std::string_view text);

}  // namespace client
