#pragma once

#include <string_view>

namespace client {

/// Whether the text is one address to which mail can go, and nothing else: no name, no blanks.
bool IsMailAddress(std::string_view text);

}  // namespace client
