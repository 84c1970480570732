#pragma once

#include <optional>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

/// Reads "#RRGGBB", which is opaque, and "#RRGGBBAA".
std::optional<Color> ParseColor(std::string_view text);

}  // namespace engine
