#pragma once

#include <algorithm>
#include <concepts>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "engine/data/Copier.h"
#include "engine/data/DataReader.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Json.h"

namespace engine {

template <class T>
class Descriptor;

/// Defines how a value of type T is read from data. Each kind of value has its own specialisation, with
///
///     static void Read(T& value, const Json& json, DataReader& reader);
///
/// which logs an error for invalid data. Simple values then stay unchanged; lists and described classes still
/// get their valid parts. If T can refer to nodes or components, the specialisation also needs a `Copy`
/// function, so that a copied tree refers to its own objects:
///
///     static void Copy(T& value, const T& original, const Copier& copier);
///
/// A value that can be empty, such as a string, also needs `static bool IsMissing(const T& value)`, so that
/// it can be a required field.
template <class T>
struct Codec;

/// A class whose `static void Describe(Descriptor<T>&)` lists the members that data can use.
template <class T>
concept Described = std::is_class_v<T> && requires(Descriptor<T>& d) {
    T::Describe(d);
};

template <class T>
concept Readable = requires(T& value, const Json& json, DataReader& reader) {
    Codec<T>::Read(value, json, reader);
};

/// A type whose Codec has its own `Copy`.
template <class T>
concept CopiedByCodec = requires(T& value, const T& original, const Copier& copier) {
    Codec<T>::Copy(value, original, copier);
};

template <class T>
void CopyValue(T& value, const T& original, const Copier& copier) {
    if constexpr (CopiedByCodec<T>) {
        Codec<T>::Copy(value, original, copier);
    } else {
        value = original;
    }
}

template <class T>
bool IsMissingValue(const T& value) {
    if constexpr (requires { Codec<T>::IsMissing(value); }) {
        return Codec<T>::IsMissing(value);
    } else {
        return false;
    }
}

/// Returns the description of a class, which is created on first use.
template <Described T>
const TypeInfo& TypeOf();
void CopyFields(void* object, const void* original, const TypeInfo& type, const Copier& copier);

template <>
struct Codec<bool> {
    static void Read(bool& value, const Json& json, DataReader& reader);
};

template <std::integral T>
struct Codec<T> {
    static void Read(T& value, const Json& json, DataReader& reader) {
        const Json* const number = reader.Constant(json, Json::Kind::Integer);
        if (!number) return;
        if (const auto integer = number->AsInteger<T>()) {
            value = *integer;
        } else if (number->Is(Json::Kind::Integer)) {
            reader.Error(json, "the number must be from " + std::to_string(std::numeric_limits<T>::min()) +
                                   " to " + std::to_string(std::numeric_limits<T>::max()));
        } else {
            reader.Error(json, "expected a whole number");
        }
    }
};

template <std::floating_point T>
struct Codec<T> {
    static void Read(T& value, const Json& json, DataReader& reader) {
        const Json* const constant = reader.Constant(json, Json::Kind::Float);
        if (!constant) return;
        if (const auto number = constant->AsFloat()) {
            value = static_cast<T>(*number);
        } else {
            reader.Error(json, "expected a number");
        }
    }
};

template <>
struct Codec<std::string> {
    static void Read(std::string& value, const Json& json, DataReader& reader);
    static bool IsMissing(const std::string& value) { return value.empty(); }
};

/// A name from `EnumNames`, or the number of a value.
template <class E>
requires std::is_enum_v<E>
struct Codec<E> {
    static void Read(E& value, const Json& json, DataReader& reader) {
        const auto number = json.AsInteger<std::underlying_type_t<E>>();
        if constexpr (NamedEnum<E>) {
            const std::string* const text = json.AsText();
            std::string names;
            for (const auto& [name, named] : EnumNames<E>::VALUES) {
                if (text ? *text == name : number == static_cast<std::underlying_type_t<E>>(named)) {
                    value = named;
                    return;
                }
                names.append(names.empty() ? "" : ", ").append(name);
            }
            reader.Error(json, "expected one of " + names);
        } else if (number) {
            value = static_cast<E>(*number);
        } else {
            reader.Error(json, "expected a whole number");
        }
    }
};

/// [x, y], or one number for both.
template <>
struct Codec<Vec2> {
    static void Read(Vec2& value, const Json& json, DataReader& reader);
};

/// [x, y, z], [x, y] with z at 0, or one number for all.
template <>
struct Codec<Vec3> {
    static void Read(Vec3& value, const Json& json, DataReader& reader);
};

/// [x, y, width, height]
template <>
struct Codec<Rect> {
    static void Read(Rect& value, const Json& json, DataReader& reader);
};

/// [left, right, top, bottom], or one number for all.
template <>
struct Codec<Border> {
    static void Read(Border& value, const Json& json, DataReader& reader);
};

/// "#RRGGBB", "#RRGGBBAA" or a colour from the theme, such as "@ink".
template <>
struct Codec<Color> {
    static void Read(Color& value, const Json& json, DataReader& reader);
};

template <class T>
struct Codec<std::optional<T>> {
    static void Read(std::optional<T>& value, const Json& json, DataReader& reader) {
        if (json.IsNull()) {
            value.reset();
            return;
        }
        const int errors = reader.ErrorCount();
        T read{};
        Codec<T>::Read(read, json, reader);
        if (reader.ErrorCount() == errors) value = std::move(read);
    }
    static void Copy(std::optional<T>& value, const std::optional<T>& original, const Copier& copier) {
        value.reset();
        if (original) CopyValue(value.emplace(), *original, copier);
    }
    static bool IsMissing(const std::optional<T>& value) { return !value; }
};

/// Replaces the whole list. An item that can't be read stays in the list with its default value.
template <class T>
struct Codec<std::vector<T>> {
    static void Read(std::vector<T>& value, const Json& json, DataReader& reader) {
        if (!json.Is(Json::Kind::List)) {
            reader.Error(json, "expected a list");
            return;
        }
        value.clear();
        value.reserve(json.Items().size());
        for (const Json& item : json.Items()) Codec<T>::Read(value.emplace_back(), item, reader);
    }
    static void Copy(std::vector<T>& value, const std::vector<T>& original, const Copier& copier) {
        value.clear();
        value.reserve(original.size());
        for (const T& item : original) CopyValue(value.emplace_back(), item, copier);
    }
    /// A list also counts as missing if any of its items does.
    static bool IsMissing(const std::vector<T>& value) {
        return value.empty() || std::ranges::any_of(value, IsMissingValue<T>);
    }
};

/// A node by its path, or a component by the path of its node. T may be an interface.
template <class T>
struct Codec<Ref<T>> {
    static void Read(Ref<T>& value, const Json& json, DataReader& reader) {
        const int errors = reader.ErrorCount();
        T* found = nullptr;
        if constexpr (std::same_as<T, Node>) {
            found = reader.FindNode(json);
        } else {
            static constexpr ComponentKind KIND{typeid(T), [](const Component& component) {
                                                    return dynamic_cast<const T*>(&component) != nullptr;
                                                }};
            found = dynamic_cast<T*>(reader.FindComponent(json, KIND));
        }
        if (reader.ErrorCount() == errors) value = found;
    }
    static void Copy(Ref<T>& value, const Ref<T>& original, const Copier& copier) {
        value = copier.CopyOf(original);
    }
    static bool IsMissing(const Ref<T>& value) { return !value; }
};

/// Returns how assets of type T are loaded: described classes are read from their fields, all others need a
/// loader.
template <class T>
AssetKind AssetKindOf() {
    if constexpr (Described<T>) {
        return {typeid(T), [](const Json& json, DataReader& reader) -> std::shared_ptr<const void> {
                    auto asset = std::make_shared<T>();
                    reader.ReadFields(json, asset.get(), TypeOf<T>(), "asset");
                    return asset;
                }};
    } else {
        return {typeid(T)};
    }
}

/// A shared asset by its path in the content.
template <class T>
struct Codec<std::shared_ptr<T>> {
    static void Read(std::shared_ptr<T>& value, const Json& json, DataReader& reader) {
        using Asset = std::remove_const_t<T>;
        const int errors = reader.ErrorCount();
        const auto asset =
            std::static_pointer_cast<const Asset>(reader.LoadAsset(json, AssetKindOf<Asset>()));
        if (reader.ErrorCount() == errors) value = std::const_pointer_cast<Asset>(asset);
    }
    static bool IsMissing(const std::shared_ptr<T>& value) { return !value; }
};

/// A described class: an object with its fields, or a constant from the theme, such as "@title".
template <Described T>
struct Codec<T> {
    static void Read(T& value, const Json& json, DataReader& reader) {
        const Json* const fields = reader.Constant(json, Json::Kind::Object);
        if (!fields) return;
        // A constant from the theme replaces the whole value; an object changes only the fields that it
        // names.
        if (fields != &json) value = T();
        reader.ReadFields(*fields, &value, TypeOf<T>());
    }
    static void Copy(T& value, const T& original, const Copier& copier) {
        CopyFields(&value, &original, TypeOf<T>(), copier);
    }
};

}  // namespace engine
