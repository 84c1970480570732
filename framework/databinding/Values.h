/*
 * Converts between JSON and the C++ values in a node's fields, with the code for each type chosen
 * at compile time. `Read` takes values directly from the reader and calls itself for the contents
 * of optionals and lists, while nodes read themselves. `Write` follows the same structure in the
 * other direction. `TryRead` only reports a failed conversion, so a caller can tolerate it,
 * whereas `Read` turns it into an error.
 */
#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "framework/core/Converter.h"
#include "framework/databinding/Bridge.h"

/// Reads and writes the values that a node can hold: numbers, bools, enums, strings, nodes, and lists of
/// these.
namespace framework::Values {

template <class T>
concept NodeClass = std::derived_from<T, Bridge>;
template <class T>
concept Scalar = std::is_arithmetic_v<T> || std::is_enum_v<T>;

template <class T>
inline constexpr bool IS_NODE = false;
template <NodeClass T>
inline constexpr bool IS_NODE<std::shared_ptr<T>> = true;

/// The type in which a container holds its elements: nodes by shared_ptr, everything else by value.
template <class T>
struct Holder {
    using Type = T;
};
template <NodeClass T>
struct Holder<T> {
    using Type = std::shared_ptr<T>;
};
template <class T>
using Held = typename Holder<T>::Type;

/// Returns false if the value can't be converted. Throws engine::DataError if it is a list or an object.
template <Scalar T>
bool TryRead(engine::JsonReader& reader, T& value) {
    // Bool is an integral type too, but `std::in_range` doesn't accept it, so it takes the general
    // path below.
    if constexpr (std::integral<T> && !std::same_as<T, bool>) {
        if (const auto integer = reader.TakeInteger()) {
            // Without this check the cast would wrap: 300 would become 44 in an unsigned 8-bit
            // field.
            if (!std::in_range<T>(*integer)) return false;
            value = static_cast<T>(*integer);
            return true;
        }
    }
    const std::optional<T> converted = Converter::TryConvert<T>(reader.ReadScalar());
    // A failed conversion resets the value, for example to 0 for a number, instead of keeping the
    // old one.
    value = converted.value_or(T());
    return converted.has_value();
}

inline bool TryRead(engine::JsonReader& reader, Text& value) {
    if (reader.Peek() == engine::Json::Kind::Text) {
        value.emplace(reader.ReadText());
    } else {
        value = Converter::ToText(reader.ReadScalar());
    }
    return true;
}

template <class T>
requires Scalar<T> || std::same_as<T, Text>
void Read(engine::JsonReader& reader, T& value) {
    if (!TryRead(reader, value)) reader.FailAtLast("can't convert this value to the field's type");
}

template <NodeClass T>
void Read(engine::JsonReader& reader, std::shared_ptr<T>& node) {
    // An existing node is read in place, so other pointers to it see the new values. If its `Read`
    // returns false, as an object node's does for a JSON null, only this pointer is reset.
    const bool isNew = !node;
    if (isNew) node = std::make_shared<T>();
    if (!node->Read(reader, isNew)) node = nullptr;
}

// Optional strings are left to the overload for Text.
template <class T>
requires(!std::same_as<T, std::string>) void Read(engine::JsonReader& reader, std::optional<T>& value) {
    value.reset();
    if (reader.Peek() == engine::Json::Kind::Null) {
        reader.Skip();
    } else {
        Read(reader, value.emplace());
    }
}

/// Leaves out missing (null) nodes.
template <class T>
void Read(engine::JsonReader& reader, std::vector<T>& values) {
    // A list is replaced, not merged, and a JSON null leaves it empty.
    values.clear();
    if (reader.Peek() == engine::Json::Kind::Null) return reader.Skip();
    reader.EnterList();
    constexpr std::size_t USUAL_COUNT = 8;
    while (reader.NextItem()) {
        // Waits for the first element, so that an empty list allocates nothing.
        if (values.empty()) values.reserve(USUAL_COUNT);
        T value{};
        Read(reader, value);
        if constexpr (IS_NODE<T>) {
            if (!value) continue;
        }
        values.push_back(std::move(value));
    }
}

// Null nodes and empty optionals become a JSON null. A string also has `begin`, so the list branch
// has to exclude it; otherwise "ab" would be written as a list of two characters.
template <class T>
engine::Json Write(const T& value) {
    if constexpr (std::is_enum_v<T>) {
        return static_cast<std::underlying_type_t<T>>(value);
    } else if constexpr (std::floating_point<T>) {
        return static_cast<double>(value);
    } else if constexpr (IS_NODE<T>) {
        return value ? value->Write() : engine::Json();
    } else if constexpr (requires { value.has_value(); }) {
        return value ? Write(*value) : engine::Json();
    } else if constexpr (requires { value.begin(); } && !std::same_as<T, std::string>) {
        engine::Json list = engine::Json::List();
        for (const auto& item : value) list.Add(Write(item));
        return list;
    } else {
        return value;
    }
}

template <class T>
bool IsDeleted(const T& value) {
    // A node pointer must not be null here. Values of other types never count as deleted.
    if constexpr (IS_NODE<T>) return value->IsDeleted();
    return false;
}

}  // namespace framework::Values
