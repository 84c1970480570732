#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

namespace platform {

/// Returns the string member `name` of the object, or an empty string if there is none.
inline std::string TextOf(const engine::Json& object, std::string_view name) {
    const engine::Json* const value = object.Find(name);
    const std::string* const text = value ? value->AsText() : nullptr;
    return text ? *text : "";
}

/// Returns the integer member `name` of the object, or 0 if there is none.
inline std::int64_t NumberOf(const engine::Json& object, std::string_view name) {
    const engine::Json* const value = object.Find(name);
    return value ? value->AsInteger<std::int64_t>().value_or(0) : 0;
}

}  // namespace platform
