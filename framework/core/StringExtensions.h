#pragma once

#include <charconv>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

namespace framework::StringExtensions {

/// Keeps empty lines, including the one after a trailing line break. Returns nothing for an empty string.
std::vector<std::string> SplitByNewLine(std::string_view text);

std::string Join(std::span<const std::string> texts, std::string_view separator);

/// Returns a view of the text's bytes, without copying them.
std::span<const std::uint8_t> GetBytes(std::string_view text);

/// Converts camelCase to snake_case. Doesn't depend on the device's locale.
std::string ToUnderscore(std::string_view camelCase);

/// For names and keys: ignores the case of the letters A to Z only.
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

std::string_view Trim(std::string_view text);

/// Parses a number, whatever the device's locale. White space around the number and a plus sign are allowed.
/// Returns nothing if the text contains anything else or the number doesn't fit T.
template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    text = Trim(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    T value{};
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    if (error != std::errc() || stop != end) return std::nullopt;
    return value;
}

}  // namespace framework::StringExtensions
