/*
 * Checks whether a text has the form of a mail address. The part before the first "@" and the
 * domain after it are checked by separate rules, and all lengths count bytes, not letters.
 */
#include "client/account/MailAddress.h"

#include <algorithm>

namespace client {
namespace {

constexpr std::size_t LONGEST_NAME = 64;
constexpr std::size_t LONGEST_ADDRESS = 254;

/// Letters of all languages are allowed, so any byte outside ASCII counts as one.
bool IsLetterOrDigit(char c) {
    // Setting this bit turns "A" (0x41) into "a" (0x61), so one range covers both cases.
    const char lower = static_cast<char>(c | 0x20);
    return (c >= '0' && c <= '9') || (lower >= 'a' && lower <= 'z') || (c & 0x80) != 0;
}

bool IsAllowedInName(char c) {
    return IsLetterOrDigit(c) || std::string_view(".!#$%&'*+-/=?^_`{|}~").find(c) != std::string_view::npos;
}

bool HasEmptyPart(std::string_view text) {
    // The check for empty text must come first, because `front` and `back` need at least one
    // character.
    return text.empty() || text.front() == '.' || text.back() == '.' ||
           text.find("..") != std::string_view::npos;
}

bool IsDomain(std::string_view text) {
    const auto mayStand = [](char c) { return IsLetterOrDigit(c) || c == '.' || c == '-'; };
    const auto has = [text](std::string_view part) { return text.find(part) != std::string_view::npos; };
    return !HasEmptyPart(text) && has(".") && std::ranges::all_of(text, mayStand) && text.front() != '-' &&
           text.back() != '-' && !has(".-") && !has("-.");
}

}  // namespace

bool IsMailAddress(std::string_view text) {
    const std::size_t at = text.find('@');
    if (at == std::string_view::npos || at > LONGEST_NAME || text.size() > LONGEST_ADDRESS) return false;
    const std::string_view name = text.substr(0, at);
    return !HasEmptyPart(name) && std::ranges::all_of(name, IsAllowedInName) && IsDomain(text.substr(at + 1));
}

}  // namespace client
