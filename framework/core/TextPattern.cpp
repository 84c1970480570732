/*
 * Wraps an ICU regular expression: the constructor compiles it once, and each Replace creates its
 * own matcher, so calls share only the constant pattern.
 */
#include "framework/core/TextPattern.h"

#include <unicode/regex.h>

#include <stdexcept>

namespace framework {

using icu::UnicodeString;

TextPattern::TextPattern(const std::string& pattern) {
    UErrorCode status = U_ZERO_ERROR;
    // The shared pointer remembers how to delete the ICU pattern, although the member only points
    // to void.
    _compiled = std::shared_ptr<const icu::RegexPattern>(
        icu::RegexPattern::compile(UnicodeString::fromUTF8(pattern), 0, status));
    if (U_FAILURE(status)) throw std::invalid_argument("invalid regular expression: " + pattern);
}

std::string TextPattern::Replace(std::string text, std::string_view replacement) const {
    /// The time limit, in units of about a millisecond.
    constexpr std::int32_t LONGEST_MATCH = 20;
    UErrorCode status = U_ZERO_ERROR;
    const UnicodeString input = UnicodeString::fromUTF8(text);
    // The matcher refers to `input` without copying it, so `input` must outlive it.
    const std::unique_ptr<icu::RegexMatcher> matcher(
        static_cast<const icu::RegexPattern*>(_compiled.get())->matcher(input, status));
    if (U_FAILURE(status)) return text;
    // ICU calls do nothing once `status` holds a failure, so the check after replaceAll covers
    // this call too.
    matcher->setTimeLimit(LONGEST_MATCH, status);
    const UnicodeString replaced = matcher->replaceAll(UnicodeString::fromUTF8(replacement), status);
    if (U_FAILURE(status)) return text;
    text.clear();
    return replaced.toUTF8String(text);
}

}  // namespace framework
