/*
 * Scans JSON text from front to back with a single pointer, checking the syntax on the way and
 * building no tree. Callers enter a list or object, ask for the next item or name, and consume
 * each value before they ask again, while a depth counter and a first-item flag track the nesting.
 * Text without escapes is returned as a view into the source, other text from a buffer that the
 * next such string overwrites. Line breaks are counted while blanks and comments are skipped,
 * which gives errors their position.
 */
#include "engine/data/JsonReader.h"

#include <bit>
#include <charconv>
#include <cstring>

namespace engine {

namespace {

/// The most lists and objects that may enclose another one. Deeper data is a mistake or an attack, and could
/// overflow the stack.
constexpr int MAX_DEPTH = 512;

// The first byte holds the length mark and the top bits, and each further byte holds six bits:
// 0xE9 becomes C3 A9. An unpaired surrogate takes the three-byte branch, so 0xD800 becomes ED A0
// 80, which Json's WriteText recognizes.
void AppendUtf8(std::string& out, std::uint32_t c) {
    const auto put = [&](std::uint32_t byte) { out += static_cast<char>(byte); };
    if (c < 0x80) {
        put(c);
    } else if (c < 0x800) {
        put(0xC0 | c >> 6);
        put(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        put(0xE0 | c >> 12);
        put(0x80 | (c >> 6 & 0x3F));
        put(0x80 | (c & 0x3F));
    } else {
        put(0xF0 | c >> 18);
        put(0x80 | (c >> 12 & 0x3F));
        put(0x80 | (c >> 6 & 0x3F));
        put(0x80 | (c & 0x3F));
    }
}

constexpr bool IsHighSurrogate(std::uint32_t c) {
    return c >= 0xD800 && c < 0xDC00;
}
constexpr bool IsLowSurrogate(std::uint32_t c) {
    return c >= 0xDC00 && c < 0xE000;
}

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

/// Whether a character can belong to a number. Accepts letters, so that an invalid number is reported as a
/// whole.
bool IsNumberPart(char c) {
    return IsDigit(c) || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z') || c == '.' || c == '-' || c == '+';
}

/// Converts eight digits at once, first to four pairs and then to one number. Returns nothing if fewer digits
/// follow. Worthwhile because a server's replies contain many timestamps, which have ten digits.
std::optional<std::uint32_t> ReadEightDigits(const char* at, const char* end) {
    static_assert(std::endian::native == std::endian::little);
    std::uint64_t bytes = 0;
    if (end - at < 8) return std::nullopt;
    std::memcpy(&bytes, at, sizeof bytes);
    // Turns '0' to '9' into 0 to 9. The next test looks at the top bit of each byte: ':' sets it
    // in the sum, as 0x3A + 0x46 = 0x80, and '/' in the difference, as 0x2F - 0x30 wraps round to
    // 0xFF.
    const std::uint64_t digits = bytes - 0x3030303030303030;
    if (((bytes + 0x4646464646464646) | digits) & 0x8080808080808080) return std::nullopt;
    // The first character is in the lowest byte. For `12345678`, every second byte of `pairs` now
    // holds 12, 34, 56 and 78. The upper halves of the two products are 12 * 1000000 + 56 * 100
    // and 34 * 10000 + 78, which add up to 12345678.
    const std::uint64_t pairs = digits * 10 + (digits >> 8);
    constexpr std::uint64_t MASK = 0x000000FF000000FF;
    const std::uint64_t first = (pairs & MASK) * (100 + (1'000'000ull << 32));
    const std::uint64_t second = (pairs >> 16 & MASK) * (1 + (10'000ull << 32));
    return static_cast<std::uint32_t>((first + second) >> 32);
}

/// Returns the position of the next quote, backslash or line break, or `end`. Checks eight bytes at a time,
/// because most of a server's reply is text.
const char* FindEndOfPlainText(const char* at, const char* end) {
    constexpr std::uint64_t ONES = 0x0101010101010101;
    constexpr std::uint64_t HIGHS = ONES * 0x80;
    // The XOR makes a matching byte zero, and subtracting 1 then sets its top bit. A borrow can
    // also mark the byte after a match, so the result only tells that there is one. The last loop
    // finds where.
    const auto hasByte = [](std::uint64_t bytes, char c) {
        const std::uint64_t difference = bytes ^ ONES * static_cast<unsigned char>(c);
        return (difference - ONES) & ~difference & HIGHS;
    };
    for (std::uint64_t bytes = 0; end - at >= 8; at += 8) {
        std::memcpy(&bytes, at, sizeof bytes);
        if (hasByte(bytes, '"') | hasByte(bytes, '\\') | hasByte(bytes, '\n')) break;
    }
    while (at != end && *at != '"' && *at != '\\' && *at != '\n') ++at;
    return at;
}

}  // namespace

JsonReader::JsonReader(std::string_view text, std::string_view file)
    : _at(text.data()), _end(text.data() + text.size()), _lineStart(_at), _last(_at), _file(file) {
    // The line begins after the byte order mark, so the first character is still in column 1.
    if (text.starts_with("\xEF\xBB\xBF")) _lineStart = _at += 3;
}

Json::Kind JsonReader::Peek() {
    SkipBlanks();
    switch (Current()) {
        case '{':
            return Json::Kind::Object;
        case '[':
            return Json::Kind::List;
        case '"':
            return Json::Kind::Text;
        case 't':
        case 'f':
            return Json::Kind::Bool;
        case 'n':
            return Json::Kind::Null;
        default:
            if (Current() != '-' && !IsDigit(Current())) Fail("expected a value");
            return Json::Kind::Integer;
    }
}

void JsonReader::EnterObject() {
    Enter('{', "expected an object");
}

void JsonReader::EnterList() {
    Enter('[', "expected a list");
}

void JsonReader::Enter(char open, const char* expected) {
    SkipBlanks();
    if (Current() != open) Fail(expected);
    if (_depth > MAX_DEPTH) Fail("nested too deeply");
    ++_at;
    ++_depth;
    // One flag is enough for all levels: a nested list or object clears it at its end, and its
    // parent is past the first item by then.
    _isFirst = true;
}

std::optional<std::string_view> JsonReader::NextMember() {
    if (TakeEnd('}')) return std::nullopt;
    if (Current() != '"') Fail("expected a name in quotes");
    const std::string_view name = ReadText();
    SkipBlanks();
    if (Current() != ':') Fail("expected a colon");
    ++_at;
    return name;
}

bool JsonReader::NextItem() {
    return !TakeEnd(']');
}

/// Skips the comma, if any, and the end of the list or object. Returns false if another item follows.
bool JsonReader::TakeEnd(char end) {
    SkipBlanks();
    // The end may follow a comma, so `[1,]` has one item. In `[,]` the comma isn't skipped, and
    // reading it as a value fails.
    if (!_isFirst && Current() != end) {
        if (Current() != ',') Fail(std::string("expected a comma or ") + end);
        ++_at;
        SkipBlanks();
    }
    _isFirst = false;
    if (Current() != end) return false;
    ++_at;
    --_depth;
    return true;
}

std::string_view JsonReader::ReadText() {
    SkipBlanks();
    if (Current() != '"') Fail("expected a string");
    const char* const start = _last = _at++;
    const char* plain = _at;
    bool hasEscapes = false;
    while (true) {
        _at = FindEndOfPlainText(_at, _end);
        if (_at == _end || *_at == '\n') {
            // Makes the error point to the opening quote instead of the place where the search
            // stopped.
            _at = start;
            Fail("this string has no end");
        }
        const std::string_view part(plain, _at);
        const bool isEnd = *_at++ == '"';
        // Without escapes, the result is a part of the source and nothing is copied. Otherwise the
        // plain parts and the characters from ReadEscape are collected in turn.
        if (isEnd && !hasEscapes) return part;
        if (!hasEscapes) _unescaped.clear();
        hasEscapes = true;
        _unescaped += part;
        if (isEnd) return _unescaped;
        ReadEscape();
        plain = _at;
    }
}

void JsonReader::ReadEscape() {
    constexpr std::string_view ESCAPES = "\"\\/bfnrt";
    constexpr std::string_view MEANINGS = "\"\\/\b\f\n\r\t";
    const char c = Current();
    if (c == 'u') {
        ++_at;
        std::uint32_t unit = ReadUnit();
        // An unpaired surrogate is kept as it is.
        if (IsHighSurrogate(unit) && std::string_view(_at, _end).starts_with("\\u")) {
            const char* const second = _at;
            _at += 2;
            const std::uint32_t low = ReadUnit();
            if (IsLowSurrogate(low)) {
                unit = 0x10000 + ((unit - 0xD800) << 10) + (low - 0xDC00);
            } else {
                // The second escape doesn't complete a pair, so the reader goes back and ReadText
                // handles it on its own.
                _at = second;
            }
        }
        AppendUtf8(_unescaped, unit);
        return;
    }
    const std::size_t index = c ? ESCAPES.find(c) : std::string_view::npos;
    if (index == std::string_view::npos) Fail("unknown escape");
    _unescaped += MEANINGS[index];
    ++_at;
}

std::uint32_t JsonReader::ReadUnit() {
    std::uint32_t unit = 0;
    // from_chars stops at the first character that isn't a hexadecimal digit, so `12g4` ends after
    // two and fails.
    if (_end - _at < 4 || std::from_chars(_at, _at + 4, unit, 16).ptr != _at + 4)
        Fail("expected four hexadecimal digits");
    _at += 4;
    return unit;
}

std::optional<std::int64_t> JsonReader::TakeInteger() {
    // The largest signed 64-bit number has 19 digits, so 18 can't overflow.
    constexpr int SAFE_DIGITS = 18;
    SkipBlanks();
    _last = _at;
    const bool isNegative = Current() == '-';
    const char* const start = _at + isNegative;
    const char* at = start;
    std::int64_t value = 0;
    if (const auto digits = ReadEightDigits(at, _end)) {
        value = *digits;
        at += 8;
    }
    while (at != _end && IsDigit(*at) && at - start < SAFE_DIGITS) value = value * 10 + (*at++ - '0');
    if (at == start || (at != _end && IsNumberPart(*at))) return std::nullopt;
    _at = at;
    return isNegative ? -value : value;
}

Json JsonReader::ReadScalar() {
    switch (Peek()) {
        case Json::Kind::Text:
            return ReadText();
        case Json::Kind::Integer:
            return ReadNumber();
        case Json::Kind::List:
        case Json::Kind::Object:
            Fail("expected a single value");
        default:
            _last = _at;
            if (Take("true")) return true;
            if (Take("false")) return false;
            if (!Take("null")) Fail("expected a value");
            return nullptr;
    }
}

Json JsonReader::ReadNumber() {
    if (const auto integer = TakeInteger()) return *integer;
    const char* end = _at + 1;
    while (end != _end && IsNumberPart(*end)) ++end;
    const auto is = [&](auto& result) {
        const auto [stop, error] = std::from_chars(_at, end, result);
        if (stop != end || error != std::errc()) return false;
        _at = end;
        return true;
    };
    std::int64_t integer = 0;
    std::uint64_t large = 0;
    double number = 0;
    // The order matters: 9223372036854775808 doesn't fit the signed type and becomes unsigned, and
    // 18446744073709551616 becomes a float. The check of the last character rejects `1.` and
    // `-inf`, which from_chars would accept as floats.
    if (is(integer)) return integer;
    if (is(large)) return large;
    if (IsDigit(end[-1]) && is(number)) return number;
    Fail("this is not a number, or it is too large");
}

// Uses the same methods as normal reading, so skipped data is checked too, and Enter limits the
// depth of the recursion.
void JsonReader::Skip() {
    const Json::Kind kind = Peek();
    if (kind == Json::Kind::Object) {
        EnterObject();
        while (NextMember()) Skip();
    } else if (kind == Json::Kind::List) {
        EnterList();
        while (NextItem()) Skip();
    } else if (kind == Json::Kind::Text) {
        ReadText();
    } else {
        ReadScalar();
    }
}

void JsonReader::Finish() {
    SkipBlanks();
    if (_at != _end) Fail("expected nothing more");
}

void JsonReader::Fail(const std::string& what) const {
    const std::string file = _file.empty() ? "" : _file + ':';
    throw DataError(file + std::to_string(_line) + ':' + std::to_string(Column()) + ": " + what);
}

// The line and its start aren't moved back, so no line break may have been read since the scalar.
// Scalars contain none themselves.
void JsonReader::FailAtLast(const std::string& what) {
    _at = _last;
    Fail(what);
}

bool JsonReader::Take(std::string_view expected) {
    if (!std::string_view(_at, _end).starts_with(expected)) return false;
    _at += expected.size();
    return true;
}

void JsonReader::SkipBlanksAndComments() {
    while (_at != _end) {
        if (*_at == '\n') {
            ++_line;
            _lineStart = ++_at;
        } else if (*_at == ' ' || *_at == '\t' || *_at == '\r') {
            ++_at;
        } else if (*_at != '/') {
            return;
        } else if (Take("//")) {
            while (_at != _end && *_at != '\n') ++_at;
        } else if (std::string_view(_at, _end).starts_with("/*")) {
            SkipBlockComment();
        } else {
            return;
        }
    }
}

void JsonReader::SkipBlockComment() {
    const std::size_t length = std::string_view(_at, _end).find("*/", 2);
    if (length == std::string_view::npos) Fail("this comment has no end");
    for (const char* const end = _at + length + 2; _at != end;) {
        if (*_at++ != '\n') continue;
        ++_line;
        _lineStart = _at;
    }
}

}  // namespace engine
