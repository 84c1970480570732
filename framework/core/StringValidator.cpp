/*
 * Copies the valid stretches of a text and puts a "|" between them for each invalid sequence that
 * it skips.
 */
#include "framework/core/StringValidator.h"

#include <unicode/utf8.h>

#include <cstdint>

namespace framework::StringValidator {

namespace {

bool IsSurrogate(const std::string& text, std::size_t at) {
    // Bytes past the end count as 0, so a sequence that is cut short doesn't match.
    const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<std::uint8_t>(text[i]) : 0; };
    return byte(at) == 0xED && (byte(at + 1) & 0xE0) == 0xA0 && (byte(at + 2) & 0xC0) == 0x80;
}

}  // namespace

std::string GetUTF8OnlyString(std::string text) {
    std::string cleaned;
    std::size_t kept = 0;
    for (std::size_t next = 0; next < text.size();) {
        const std::size_t start = next;
        UChar32 character = 0;
        U8_NEXT(text.data(), next, text.size(), character);
        if (character >= 0) continue;
        // U8_NEXT doesn't take an encoded surrogate as one unit. Skipping its three bytes gives
        // one mark instead of several.
        if (IsSurrogate(text, start)) next = start + 3;
        cleaned.append(text, kept, start - kept) += '|';
        kept = next;
    }
    return kept == 0 ? text : cleaned.append(text, kept);
}

}  // namespace framework::StringValidator
