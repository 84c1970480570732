#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "framework/core/TimeUtils.h"

namespace framework {

/// A value to be put into a text. It only looks at texts: they must live until the formatting is done.
class FormatArgument {
public:
    using Value = std::variant<std::monostate, bool, std::int64_t, std::uint64_t, float, double,
                               std::string_view, DateTime>;

    /// An absent value; it is written as nothing.
    FormatArgument() = default;
    FormatArgument(std::nullopt_t) {}
    template <std::same_as<bool> T>
    FormatArgument(T value) : _value(value) {}
    template <std::signed_integral T>
    requires(!std::same_as<T, char>) FormatArgument(T value) : _value(static_cast<std::int64_t>(value)) {}
    template <std::unsigned_integral T>
    requires(!std::same_as<T, bool>) FormatArgument(T value) : _value(static_cast<std::uint64_t>(value)) {}
    FormatArgument(float value) : _value(value) {}
    FormatArgument(double value) : _value(value) {}
    FormatArgument(DateTime value) : _value(value) {}
    template <std::convertible_to<std::string_view> T>
    FormatArgument(const T& text) : _value(std::string_view(text)) {}
    template <class T>
    FormatArgument(const std::optional<T>& value) {
        if (value) *this = FormatArgument(*value);
    }

    const Value& Get() const { return _value; }

private:
    Value _value;
};

/// Puts the arguments in the places {0}, {1} and so on; {{ and }} stand for single braces. A place may ask
/// for a width, {0,8} or {0,-8}, and a form: D3, F2, N0, G15, digits such as 00.0# or #,##0 for a number, or
/// a pattern of `Culture::Format` for a date. Nothing when the format is malformed or asks for more than
/// there is; `problem` then tells why.
std::optional<std::string> TryFormat(std::string_view format, std::span<const FormatArgument> args,
                                     std::string* problem = nullptr);

/// The same, but where that fails the text describes the failure.
std::string SafeFormat(std::string_view format, std::span<const FormatArgument> args);

template <class... Args>
requires(std::constructible_from<FormatArgument, const Args&>&&...) std::string
    SafeFormat(std::string_view format, const Args&... args) {
    const std::array<FormatArgument, sizeof...(Args)> values{FormatArgument(args)...};
    return SafeFormat(format, std::span<const FormatArgument>(values));
}

/// How a value reads where no form is asked for, the same in every culture.
std::string ToText(const FormatArgument& value);

/// The distance from 0, also for the lowest number there is.
constexpr std::uint64_t Magnitude(std::int64_t value) {
    const auto bits = static_cast<std::uint64_t>(value);
    return value < 0 ? 0 - bits : bits;
}

}  // namespace framework
