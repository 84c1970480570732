#pragma once

#include <optional>
#include <string_view>

#include "engine/data/Json.h"

namespace framework {

/// A JSON value of any type, for code that reads external data directly instead of converting it to a class.
using engine::Json;

/// Parses JSON. Returns nothing if it is invalid or contains another kind of value.
std::optional<Json> Deserialize(std::string_view json, Json::Kind kind);

}  // namespace framework
