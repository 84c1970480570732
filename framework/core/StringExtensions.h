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

/// Empty pieces stay, also the one after a last line break; empty text gives no pieces.
std::vector<std::string> SplitByNewLine(std::string_view text);

/// A look at the text's own bytes.
std::span<const std::uint8_t> GetBytes(std::string_view text);

/// Turns camelCase into snake_case, the same in every culture.
std::string ToUnderscore(std::string_view camelCase);

/// For names and keys: only A to Z count as letters.
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

/// Without the blanks around it.
std::string_view Trim(std::string_view text);

/// The number that the text is, the same in every culture; blanks around it and a plus sign are fine. Nothing
/// when there is anything else or it doesn't fit.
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
