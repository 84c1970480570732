#include "framework/core/SecretMask.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cstddef>

#include "framework/core/StringExtensions.h"

namespace framework {
namespace {

constexpr std::array<std::string_view, 5> SECRET_KEYS{"token", "fb_tkn", "ntoken", "transaction_data",
                                                      "email"};
constexpr std::string_view MASK = "***";
constexpr std::string_view NO_VALUE = "null";
constexpr std::string_view ESCAPED_QUOTE = "u0022";
/// Enough for the longest key even if every letter is escaped.
constexpr std::size_t LONGEST_KEY = 160;

/// A quote character and the backslashes in front of it. Quoting a string inside another one doubles the
/// backslashes and adds one.
struct Quote {
    std::size_t backslashes = 0;
    std::string_view sign;

    std::size_t Length() const { return backslashes + sign.size(); }
    /// Whether this quote ends the string that `opening` has started, instead of being part of that string.
    bool Closes(const Quote& opening) const {
        return sign == opening.sign && backslashes % (2 * (opening.backslashes + 1)) == opening.backslashes;
    }
};

std::size_t CountBackslashes(std::string_view text) {
    return std::min(text.find_first_not_of('\\'), text.size());
}

/// Reads the quote at the start of the text. Its `sign` is empty if there is none.
Quote QuoteAt(std::string_view text) {
    const std::size_t backslashes = CountBackslashes(text);
    text.remove_prefix(backslashes);
    if (text.starts_with('"') || text.starts_with('\'')) return {backslashes, text.substr(0, 1)};
    if (backslashes > 0 && text.starts_with(ESCAPED_QUOTE)) return {backslashes, ESCAPED_QUOTE};
    return {};
}

/// Returns the length of the text up to the quote that closes it. The opening quote isn't part of `text`.
std::size_t FindClosingQuote(std::string_view text, const Quote& opening) {
    std::size_t at = 0;
    while ((at = text.find_first_of("\\\"'", at)) != std::string_view::npos) {
        const Quote quote = QuoteAt(text.substr(at));
        if (!quote.sign.empty() && quote.Closes(opening)) return at + quote.backslashes - opening.backslashes;
        at += quote.sign.empty() ? CountBackslashes(text.substr(at)) + 1 : quote.Length();
    }
    return text.size();
}

std::size_t FindEndOfContainer(std::string_view text) {
    int depth = 0;
    std::size_t at = 0;
    while (at < text.size()) {
        if (const Quote quote = QuoteAt(text.substr(at)); !quote.sign.empty()) {
            at += quote.Length();
            at += FindClosingQuote(text.substr(at), quote);
            at += quote.Length();
            continue;
        }
        const char c = text[at++];
        if (c == '{' || c == '[') ++depth;
        if ((c == '}' || c == ']') && --depth == 0) return at;
    }
    return text.size();
}

/// Returns the length of the value at the start of the text, without its closing quote.
std::size_t FindEndOfValue(std::string_view text, const Quote& opening) {
    if (!opening.sign.empty()) return FindClosingQuote(text, opening);
    if (text.starts_with('{') || text.starts_with('[')) return FindEndOfContainer(text);
    return std::min(text.find_first_of(",}] \t\r\n"), text.size());
}

/// Whether the character stands for white space. `isEscaped` means that it follows a backslash, as in \n.
bool IsBlank(char c, bool isEscaped) {
    return isEscaped ? c == 't' || c == 'r' || c == 'n' : c == ' ' || c == '\t' || c == '\r' || c == '\n';
}

std::size_t CountBlanks(std::string_view text) {
    std::size_t count = 0;
    while (true) {
        const std::size_t backslashes = CountBackslashes(text.substr(count));
        const std::size_t next = count + backslashes;
        if (next == text.size() || !IsBlank(text[next], backslashes > 0)) return count;
        count = next + 1;
    }
}

/// Removes and returns the first character of a key, which may be written as \u0074. Returns a space for
/// white space, quotes and backslashes.
char TakeLetter(std::string_view& text) {
    const std::size_t backslashes = CountBackslashes(text);
    text.remove_prefix(std::min(backslashes, text.size() - 1));
    char letter = text[0];
    std::size_t length = 1;
    if (IsBlank(letter, backslashes > 0)) letter = ' ';
    if (backslashes > 0 && letter == 'u' && text.size() > 4) {
        int code = 0;
        std::from_chars(&text[1], &text[1] + 4, code, 16);
        letter = code < 0x80 ? static_cast<char>(code) : '?';
        length = 5;
    }
    text.remove_prefix(length);
    return letter == '"' || letter == '\'' || letter == '\\' ? ' ' : letter;
}

/// Whether the text ends with a JSON key whose values are secret, however the key is quoted or escaped.
bool EndsWithSecretKey(std::string_view text) {
    // A fast path for keys in ordinary quotes: nearly all keys are written like that, and a server response
    // contains a lot of them.
    if (text.ends_with('"')) {
        std::string_view plain = text.substr(0, text.size() - 1);
        plain.remove_prefix(plain.rfind('"') + 1);
        if (plain.size() < LONGEST_KEY && plain.find('\\') == std::string_view::npos)
            return IsSecretKey(plain);
    }
    if (text.size() > LONGEST_KEY) text.remove_prefix(text.size() - LONGEST_KEY);
    text.remove_prefix(text.find_last_of(",:{}[]") + 1);

    std::array<char, LONGEST_KEY> letters;
    std::size_t length = 0;
    while (!text.empty()) letters[length++] = TakeLetter(text);
    std::string_view word = StringExtensions::Trim({letters.data(), length});
    word.remove_prefix(word.find_last_of(' ') + 1);
    return IsSecretKey(word);
}

}  // namespace

std::string MaskBeginning(std::string_view secret) {
    constexpr std::size_t SHOWN = 4;
    std::string masked(secret);
    // The last characters of a short secret would reveal too much of it.
    const std::size_t hidden = secret.size() > 2 * SHOWN ? secret.size() - SHOWN : secret.size();
    return masked.replace(0, hidden, hidden, '*');
}

bool IsSecretKey(std::string_view key) {
    return std::ranges::find(SECRET_KEYS, key) != SECRET_KEYS.end();
}

std::string MaskSecrets(std::string_view text) {
    std::string masked;
    std::size_t done = 0;
    for (std::size_t colon = text.find(':'); colon != std::string_view::npos; colon = text.find(':', colon)) {
        const bool isSecret = EndsWithSecretKey(text.substr(0, colon));
        ++colon;
        if (!isSecret) continue;
        std::size_t value = colon + CountBlanks(text.substr(colon));
        const Quote opening = QuoteAt(text.substr(value));
        value += opening.Length();
        masked.append(text.substr(done, value - done));
        done = colon = value + FindEndOfValue(text.substr(value), opening);
        const std::string_view secret = text.substr(value, done - value);
        masked.append(secret == NO_VALUE ? NO_VALUE : MASK);
    }
    return masked.append(text.substr(done));
}

}  // namespace framework
