#pragma once

#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

namespace engine {

/// The names of an enum's values in data, in the console and in messages. Specialise it next to the enum:
///
///     template <>
///     struct EnumNames<Align> {
///         static constexpr std::pair<std::string_view, Align> VALUES[] = {
///             {"left", Align::Left}, {"right", Align::Right}};
///     };
template <class E>
struct EnumNames;

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires {
    EnumNames<E>::VALUES;
};

/// Returns an empty string for a value without a name.
template <NamedEnum E>
constexpr std::string_view EnumName(E value) {
    for (const auto& [name, named] : EnumNames<E>::VALUES)
        if (named == value) return name;
    return {};
}

template <NamedEnum E>
constexpr std::optional<E> EnumValue(std::string_view name) {
    for (const auto& [known, value] : EnumNames<E>::VALUES)
        if (known == name) return value;
    return std::nullopt;
}

}  // namespace engine
