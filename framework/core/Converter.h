#pragma once

#include <concepts>
#include <limits>
#include <optional>
#include <string>
#include <type_traits>

#include "engine/data/EnumNames.h"
#include "engine/data/Json.h"
#include "framework/core/StringExtensions.h"
#include "framework/core/TimeUtils.h"

/// Converts loosely typed values, such as those from JSON, a console line or a label's parameters, to the
/// required type. Doesn't depend on the device's locale. Failures are neither thrown nor logged.
namespace framework::Converter {

/// Converts a number, a bool or a string with a whole number to an integer. Numbers with decimals are
/// rounded, halves to the nearest even number; strings with decimals aren't accepted. Returns null if the
/// conversion isn't possible.
engine::Json ToInteger(const engine::Json& data);
std::optional<double> ToFloat(const engine::Json& data);
std::optional<bool> ToBool(const engine::Json& data);
/// Returns nothing for null, lists and objects.
std::optional<std::string> ToText(const engine::Json& data);
/// Reads a string such as 2024-03-05T12:07:09.
std::optional<DateTime> ToDateTime(const engine::Json& data);

/// Converts a value to type T. Enums are found by name, ignoring case, or by number, even if that number has
/// no name.
template <class T>
std::optional<T> TryConvert(const engine::Json& data) {
    if constexpr (std::same_as<T, bool>) {
        return ToBool(data);
    } else if constexpr (std::integral<T>) {
        return ToInteger(data).AsInteger<T>();
    } else if constexpr (std::floating_point<T>) {
        const std::optional<double> value = ToFloat(data);
        if (!value || *value > std::numeric_limits<T>::max() || *value < std::numeric_limits<T>::lowest())
            return std::nullopt;
        return static_cast<T>(*value);
    } else if constexpr (std::is_enum_v<T>) {
        const std::optional<std::string> text = ToText(data);
        if (!text) return std::nullopt;
        if constexpr (engine::NamedEnum<T>)
            for (const auto& [name, value] : engine::EnumNames<T>::VALUES)
                if (StringExtensions::EqualsIgnoringCase(*text, name)) return value;
        const auto number = ToInteger(*text).template AsInteger<std::underlying_type_t<T>>();
        return number ? std::optional(static_cast<T>(*number)) : std::nullopt;
    } else if constexpr (std::same_as<T, DateTime>) {
        return ToDateTime(data);
    } else {
        static_assert(std::same_as<T, std::string>, "conversion to this type is not supported");
        return ToText(data);
    }
}

/// Like `TryConvert`, but returns `T{}`, such as 0 or an empty string, if the conversion isn't possible.
template <class T>
T ConvertToObject(const engine::Json& data) {
    return TryConvert<T>(data).value_or(T{});
}

}  // namespace framework::Converter
