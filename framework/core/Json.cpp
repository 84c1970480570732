/*
 * Checks the kind after parsing and turns the parser's `DataError` into an empty result; other
 * exceptions pass through.
 */
#include "framework/core/Json.h"

namespace framework {

std::optional<Json> Deserialize(std::string_view json, Json::Kind kind) {
    try {
        Json value = Json::Parse(json);
        if (value.Is(kind)) return value;
    } catch (const engine::DataError&) {
    }
    return std::nullopt;
}

}  // namespace framework
