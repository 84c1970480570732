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

/// One entry of a request's JSON object, as described in the table of requests.
struct RequestParameter {
    std::string_view key;
    /// Converts the value from the caller to the one that is sent. If this is null, the value is sent as it
    /// is.
    framework::Json (*write)(const framework::Json& value) = nullptr;
    /// The type that callers pass, such as "long". Empty if they pass nothing, because `write` looks up the
    /// value itself.
    std::string_view type = {};
    /// Whether the value may be missing. The parameter is then usually left out of the request.
    bool isOptional = false;
    /// Whether the parameter can be left out of a console command. Plain strings can't, but they may be typed
    /// as "".
    bool hasDefault = false;
    /// Converts a loosely typed value, such as a word from the console. Returns null if the value doesn't
    /// fit.
    framework::Json (*convert)(const framework::Json& value) = nullptr;
};

/// One row of the table of requests, for code that lists the requests or calls them by name.
class RequestType {
public:
    RequestType(const RequestType&) = delete;
    RequestType& operator=(const RequestType&) = delete;

    /// All requests, in the order of the table.
    static std::span<const RequestType* const> All();

    std::string_view Name() const { return _name; }
    std::span<const RequestParameter> Parameters() const { return _parameters; }

    /// Creates the request from loosely typed values, one for each parameter that has a type, in their order.
    /// Returns nothing if a required value is missing or one doesn't fit.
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

/// How values of type `T` are named, written and converted. Bools are sent as 1 and 0, enums by name, and
/// lists as one string with commas.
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

/// Returns the comma-separated string if `fits` accepts each element of it, otherwise null. An empty string
/// is an empty list.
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

/// A parameter that callers pass as a `T`.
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

/// A parameter that callers don't pass: the request looks it up itself.
struct Found : RequestParameter {
    using Arguments = std::tuple<>;

    Found(std::string_view name, framework::Json (*find)(const framework::Json&))
        : RequestParameter{name, find} {}
};

/// A row of the table that can be called like a function, with one argument for each `Given` parameter.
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
