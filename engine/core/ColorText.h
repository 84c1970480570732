#pragma once

#include <optional>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

/// Parses a colour of the form "#RRGGBB", which is opaque, or "#RRGGBBAA". Returns nothing for any other
/// string.
std::optional<Color> ParseColor(std::string_view text);

}  // namespace engine
