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

/// A value to insert into a formatted string. String arguments aren't copied: they must exist until the
/// formatting is done.
class FormatArgument {
public:
    using Value = std::variant<std::monostate, bool, std::int64_t, std::uint64_t, float, double,
                               std::string_view, DateTime>;

    /// A missing value, which is written as an empty string.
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

/// Replaces the placeholders {0}, {1} and so on with the arguments; {{ and }} stand for single braces. A
/// placeholder can have a width, as in {0,8} or {0,-8}, and a format, as in {0:F2}. Formats for numbers are
/// D3 (only for integers), F2, N0, G15 or digits such as 00.0# and #,##0; those for dates are the patterns of
/// `Culture::Format`, which aren't checked. Returns nothing if the format is malformed or there are too few
/// arguments; `problem` then contains the reason.
std::optional<std::string> TryFormat(std::string_view format, std::span<const FormatArgument> args,
                                     std::string* problem = nullptr);

/// Like `TryFormat`, but returns a description of the problem if formatting fails.
std::string SafeFormat(std::string_view format, std::span<const FormatArgument> args);

template <class... Args>
requires(std::constructible_from<FormatArgument, const Args&>&&...) std::string
    SafeFormat(std::string_view format, const Args&... args) {
    const std::array<FormatArgument, sizeof...(Args)> values{FormatArgument(args)...};
    return SafeFormat(format, std::span<const FormatArgument>(values));
}

/// Converts a value to text, as a placeholder without a format does. Doesn't depend on the device's locale.
std::string ToText(const FormatArgument& value);

/// Returns the absolute value. Unlike `std::abs`, this also works for the lowest number.
constexpr std::uint64_t Magnitude(std::int64_t value) {
    const auto bits = static_cast<std::uint64_t>(value);
    return value < 0 ? 0 - bits : bits;
}

}  // namespace framework
