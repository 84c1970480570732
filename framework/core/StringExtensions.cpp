#include "framework/core/StringExtensions.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include <algorithm>

namespace framework::StringExtensions {

std::vector<std::string> SplitByNewLine(std::string_view text) {
    std::vector<std::string> lines;
    if (text.empty()) return lines;
    while (true) {
        const std::size_t end = text.find_first_of("\r\n");
        lines.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos) return lines;
        text.remove_prefix(end + (text.substr(end, 2) == "\r\n" ? 2 : 1));
    }
}

std::string Join(std::span<const std::string> texts, std::string_view separator) {
    std::string all;
    for (const std::string& text : texts) {
        if (!all.empty()) all += separator;
        all += text;
    }
    return all;
}

std::span<const std::uint8_t> GetBytes(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

std::string ToUnderscore(std::string_view camelCase) {
    const auto text = icu::UnicodeString::fromUTF8(camelCase);
    icu::UnicodeString spaced;
    for (std::int32_t i = 0; i < text.length(); i = text.moveIndex32(i, 1)) {
        const UChar32 character = text.char32At(i);
        if (i > 0 && u_isupper(character)) spaced += u'_';
        spaced += character;
    }
    std::string result;
    return spaced.toLower(icu::Locale::getRoot()).toUTF8String(result);
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\r\n\v\f";
    const std::size_t first = text.find_first_not_of(BLANKS);
    return first == std::string_view::npos ? ""
                                           : text.substr(first, text.find_last_not_of(BLANKS) - first + 1);
}

}  // namespace framework::StringExtensions
