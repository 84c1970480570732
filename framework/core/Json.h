#pragma once

#include <optional>
#include <string_view>

#include "engine/data/Json.h"

namespace framework {

/// The values of outside data, for those who walk them untyped: numbers, texts, lists, objects.
using engine::Json;

/// Nothing when the text doesn't parse or holds something of another kind.
std::optional<Json> Deserialize(std::string_view json, Json::Kind kind);

}  // namespace framework
