/*
 * Decodes UTF-8 into the UTF-16 text that layout uses, and finds where characters and lines can
 * start in it. Whole texts are read through Decode, so counting and layout treat damaged bytes and
 * control characters alike. FindCharacters and FindLineBreaks hand the decoded text to ICU's break
 * iterators, which each thread opens once and reuses. CharacterOffsets translates the positions
 * back into bytes.
 */
#include "engine/render/text/TextCharacters.h"

#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>
#include <algorithm>

#include <memory>

namespace engine {
namespace {

constexpr char16_t WORD_JOINER = 0x2060;
/// The first combining mark. Each code point below it is a character of its own, except in "\r\n".
constexpr char16_t FIRST_COMBINING = 0x300;

struct CloseIterator {
    void operator()(UBreakIterator* iterator) const { ubrk_close(iterator); }
};
using Iterator = std::unique_ptr<UBreakIterator, CloseIterator>;

Iterator OpenIterator(UBreakIteratorType type) {
    UErrorCode status = U_ZERO_ERROR;
    return Iterator(ubrk_open(type, "", nullptr, 0, &status));
}

// Appends each boundary except the end of the text: a text that isn't empty gives 0 first, and an
// empty one gives nothing. The iterator refers to `text` without copying it, so it needs a new
// text before each use.
void FindBoundaries(UBreakIterator* iterator, std::u16string_view text, std::vector<std::uint32_t>& out) {
    UErrorCode status = U_ZERO_ERROR;
    ubrk_setText(iterator, text.data(), static_cast<std::int32_t>(text.size()), &status);
    if (U_FAILURE(status)) return;
    const auto end = static_cast<std::int32_t>(text.size());
    for (std::int32_t at = ubrk_first(iterator); at != UBRK_DONE && at < end; at = ubrk_next(iterator))
        out.push_back(static_cast<std::uint32_t>(at));
}

// Replaces a code point with exactly one other. "\r" stays, so that "\r\n" is still one character.
// U+2028 becomes a line feed, and U+0007 a word joiner, which is invisible and allows no line
// break.
UChar32 ForLayout(UChar32 c) {
    if (c == '\t') return ' ';
    if (c == '\n' || c == '\r') return c;
    if (c == '\v' || c == '\f' || c == 0x85 || c == 0x2028 || c == 0x2029) return '\n';
    const bool control = c < 0x20 || (c >= 0x7F && c < 0xA0);
    return control ? WORD_JOINER : c;
}

/// Calls `visit(code point, byte offset)` for each code point, after `ForLayout` has replaced tabs and
/// control characters.
template <typename Visit>
void Decode(std::string_view utf8, Visit visit) {
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(utf8.data());
    const std::size_t length = utf8.size();
    for (std::size_t at = 0; at < length;) {
        const std::size_t start = at;
        UChar32 c = 0;
        U8_NEXT_OR_FFFD(bytes, at, length, c);
        visit(ForLayout(c), start);
    }
}

void AppendCodePoint(UChar32 c, std::u16string& out) {
    if (U_IS_BMP(c)) {
        out.push_back(static_cast<char16_t>(c));
        return;
    }
    out.push_back(static_cast<char16_t>(U16_LEAD(c)));
    out.push_back(static_cast<char16_t>(U16_TRAIL(c)));
}

}  // namespace

int CountCharacters(std::string_view utf8) {
    // The last offset is the end of the text and not a character, so an empty text gives 1 - 1 =
    // 0.
    return static_cast<int>(CharacterOffsets(utf8).size()) - 1;
}

std::vector<std::size_t> CharacterOffsets(std::string_view utf8) {
    std::u16string text;
    std::vector<std::size_t> bytes;
    Decode(utf8, [&](UChar32 c, std::size_t offset) {
        AppendCodePoint(c, text);
        // Stores the byte offset for each UTF-16 unit, so a surrogate pair gets two equal entries.
        // For "a" and an emoji of four bytes, `bytes` is 0, 1, 1, the starts are 0 and 1, and the
        // result is 0, 1, 5.
        bytes.resize(text.size(), offset);
    });
    std::vector<std::uint32_t> starts;
    FindCharacters(text, starts);

    std::vector<std::size_t> offsets;
    offsets.reserve(starts.size() + 1);
    for (const std::uint32_t start : starts) offsets.push_back(bytes[start]);
    offsets.push_back(utf8.size());
    return offsets;
}

std::string_view WithoutLastMark(std::string_view character) {
    constexpr UChar32 KEYCAP = 0x20E3;
    constexpr UChar32 NON_JOINER = 0x200C;
    constexpr UChar32 JOINER = 0x200D;
    /// The combining class of the signs that join consonants in Indian scripts.
    constexpr std::uint8_t VIRAMA = 9;
    // `character` must not be empty, because U8_PREV steps back before it reads. Afterwards,
    // `start` is where the last code point begins.
    auto start = static_cast<std::int32_t>(character.size());
    UChar32 last = 0;
    U8_PREV(character.data(), 0, start, last);
    // Keycaps and variation selectors are marks by category, but they are parts of emoji, which
    // are deleted as a whole.
    const bool isMark = (U_GET_GC_MASK(last) & U_GC_M_MASK) != 0 && last != KEYCAP &&
                        !u_hasBinaryProperty(last, UCHAR_VARIATION_SELECTOR);
    // Some vowel signs, such as the Thai "ำ", are classified as letters, so `isMark` doesn't include them.
    const bool isVowelSign = u_getIntPropertyValue(last, UCHAR_GRAPHEME_CLUSTER_BREAK) == U_GCB_SPACING_MARK;
    const bool isJoiner = last == NON_JOINER || last == JOINER;
    // Finds the code point before the last one, skipping joiners. The initial value lets the loop
    // start. It remains if nothing comes before, and its combining class isn't that of a virama.
    UChar32 before = JOINER;
    for (std::int32_t at = start; at > 0 && before == JOINER;) U8_PREV(character.data(), 0, at, before);
    const bool isJoined = u_getCombiningClass(before) == VIRAMA;
    const bool isPart = isMark || isVowelSign || isJoiner || isJoined;
    return character.substr(0, isPart ? static_cast<std::size_t>(start) : 0);
}

bool IsRightToLeft(std::string_view utf8) {
    std::u16string text;
    AppendDecoded(utf8, text);
    // A text without letters has a neutral direction, which counts as left to right.
    return ubidi_getBaseDirection(text.data(), static_cast<std::int32_t>(text.size())) == UBIDI_RTL;
}

void AppendDecoded(std::string_view utf8, std::u16string& out) {
    Decode(utf8, [&](UChar32 c, std::size_t) { AppendCodePoint(c, out); });
}

void FindCharacters(std::u16string_view text, std::vector<std::uint32_t>& starts) {
    starts.clear();
    const auto isPlain = [](char16_t c) { return c < FIRST_COMBINING && c != '\r'; };
    if (!std::all_of(text.begin(), text.end(), isPlain)) {
        // An iterator holds a text and a position, so threads can't share one.
        static thread_local const Iterator characters = OpenIterator(UBRK_CHARACTER);
        FindBoundaries(characters.get(), text, starts);
        return;
    }
    starts.resize(text.size());
    for (std::uint32_t i = 0; i < starts.size(); ++i) starts[i] = i;
}

void FindLineBreaks(std::u16string_view text, std::vector<std::uint32_t>& breaks) {
    static thread_local const Iterator lines = OpenIterator(UBRK_LINE);
    breaks.clear();
    // The start of the text is included, but not its end: "ab cd" gives 0 and 3, as the space
    // stays in the upper line.
    FindBoundaries(lines.get(), text, breaks);
}

}  // namespace engine
