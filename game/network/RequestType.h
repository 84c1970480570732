#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <vector>

#include "framework/core/Converter.h"
#include "framework/core/Json.h"
#include "game/network/NetworkMessage.h"

namespace game {

/// One entry of a request's JSON text, as the table of requests states it.
struct RequestParameter {
    std::string_view key;
    /// Turns what the caller gives into what is sent. Without one the value is sent as it is.
    framework::Json (*write)(const framework::Json& value) = nullptr;
    /// Such as "long"; empty when callers give nothing, because `write` finds the value out itself.
    std::string_view type = {};
    /// May be missing, and is then not sent.
    bool isOptional = false;
    /// Developers may leave it out of a command. A plain text has to be typed, if only as "".
    bool hasDefault = false;
    /// Makes the value out of a loosely typed one, such as a word of a console line; null when it doesn't
    /// fit.
    framework::Json (*convert)(const framework::Json& value) = nullptr;
};

/// One row of the table of requests, for those who list them or call them by name.
class RequestType {
public:
    RequestType(const RequestType&) = delete;
    RequestType& operator=(const RequestType&) = delete;

    /// In the order of the table.
    static std::span<const RequestType* const> All();

    std::string_view Name() const { return _name; }
    std::span<const RequestParameter> Parameters() const { return _parameters; }

    /// From loosely typed values for those parameters that have a type, in their order. Nothing when one that
    /// is needed is missing or doesn't fit.
    std::optional<NetworkMessage> TryCreate(std::span<const framework::Json> values) const;

protected:
    RequestType(std::string_view name, RequestGroup group, std::string_view task, bool isBlocking,
                std::vector<RequestParameter> parameters);

    NetworkMessage Create(std::span<const framework::Json> values) const;

private:
    const std::string_view _name;
    const RequestGroup _group;
    const std::string_view _task;
    const bool _isBlocking;
    const std::vector<RequestParameter> _parameters;
};

/// How the values that callers give are named, written and read. Yes and no are sent as 1 and 0, an enum by
/// its name, a list as one text with commas.
template <class T>
struct RequestValue;

template <class T>
requires std::integral<T> || engine::NamedEnum<T>
struct RequestValue<T> {
    static constexpr bool IS_OPTIONAL = false;
    static constexpr bool HAS_DEFAULT = false;
    static constexpr std::string_view TYPE = std::same_as<T, bool>            ? "bool"
                                             : std::is_enum_v<T>              ? "name"
                                             : std::same_as<T, std::int32_t>  ? "int"
                                             : std::same_as<T, std::uint32_t> ? "uint"
                                             : std::same_as<T, std::int64_t>  ? "long"
                                                                              : "ulong";

    static framework::Json Write(T value) {
        if constexpr (std::is_enum_v<T>)
            return engine::EnumName(value);
        else
            return +value;
    }
    static framework::Json Convert(const framework::Json& value) {
        const std::optional<T> converted = framework::Converter::TryConvert<T>(value);
        return converted ? Write(*converted) : framework::Json();
    }
};

template <>
struct RequestValue<std::string_view> {
    static constexpr bool IS_OPTIONAL = true;
    static constexpr bool HAS_DEFAULT = false;
    static constexpr std::string_view TYPE = "string";

    static framework::Json Write(std::string_view value) { return value; }
    static framework::Json Convert(const framework::Json& value);
};

/// The text of a list, if all pieces between its commas fit. An empty text is an empty list.
framework::Json ConvertList(const framework::Json& value, bool (*fits)(const framework::Json& piece));

template <class T>
struct RequestValue<std::span<const T>> : RequestValue<std::string_view> {
    static constexpr std::string_view TYPE = "list";

    static framework::Json Write(std::span<const T> values) {
        std::string text;
        for (const T& value : values) {
            if (!text.empty()) text += ',';
            if constexpr (std::integral<T>)
                text += std::to_string(value);
            else
                text += value;
        }
        return text;
    }
    static framework::Json Convert(const framework::Json& value) {
        return ConvertList(value, [](const framework::Json& piece) {
            return framework::Converter::TryConvert<T>(piece).has_value();
        });
    }
};

template <class T>
struct RequestValue<std::optional<T>> : RequestValue<T> {
    static constexpr bool IS_OPTIONAL = true;
    static constexpr bool HAS_DEFAULT = true;

    static framework::Json Write(const std::optional<T>& value) {
        return value ? RequestValue<T>::Write(*value) : framework::Json();
    }
};

/// A parameter that callers give as a `T`.
template <class T>
struct Given : RequestParameter {
    using Arguments = std::tuple<T>;

    Given(std::string_view name, framework::Json (*writer)(const framework::Json&) = nullptr)
        : RequestParameter{name,
                           writer,
                           RequestValue<T>::TYPE,
                           RequestValue<T>::IS_OPTIONAL,
                           RequestValue<T>::HAS_DEFAULT,
                           &RequestValue<T>::Convert} {}
};

/// One that the request finds out itself.
struct Found : RequestParameter {
    using Arguments = std::tuple<>;

    Found(std::string_view name, framework::Json (*find)(const framework::Json&))
        : RequestParameter{name, find} {}
};

/// A row that is called like a function, with one argument for each `Given` parameter.
template <class Arguments>
class Request;

template <class... Arguments>
class Request<std::tuple<Arguments...>> final : public RequestType {
public:
    template <class... Parameters>
    Request(std::string_view name, RequestGroup group, std::string_view task, bool isBlocking,
            const Parameters&... parameters)
        : RequestType(name, group, task, isBlocking, {parameters...}) {}

    NetworkMessage operator()(const Arguments&... arguments) const {
        return Create(
            std::array<framework::Json, sizeof...(Arguments)>{RequestValue<Arguments>::Write(arguments)...});
    }
};

template <class... Parameters>
Request(std::string_view, RequestGroup, std::string_view, bool, const Parameters&...)
    -> Request<decltype(std::tuple_cat(std::declval<typename Parameters::Arguments>()...))>;

}  // namespace game
