/*
 * Collects the secrets of a typed line in two ways, by the names of the arguments and by the look
 * of the words, and replaces them in the text. The list goes from the longest to the shortest
 * secret, and replacing relies on that order.
 */
#include "framework/console/TypedSecrets.h"

#include <algorithm>

#include "framework/core/SecretMask.h"

namespace framework {
namespace {

constexpr std::string_view KEY_CHARACTERS =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=_-.:~";

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

bool IsLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

/// Whether a string looks like a random key. Such keys are long and mix letters and digits, unlike most
/// names, addresses and numbers.
bool LooksLikeKey(std::string_view text) {
    constexpr std::size_t SHORTEST = 16;
    constexpr int CHANGES = 3;
    if (text.size() < SHORTEST) return false;
    int changes = 0;
    // Counts the places where a letter and a digit touch. "abcd1234efgh5678" has 16 characters and
    // three such places, so it passes; "abcdefgh12345678" has only one. A sign between the two, as
    // in "a-1", doesn't count.
    for (std::size_t i = 1; i < text.size(); ++i)
        changes += (IsDigit(text[i]) && IsLetter(text[i - 1])) || (IsLetter(text[i]) && IsDigit(text[i - 1]));
    return changes >= CHANGES;
}

// Checks each unbroken run of key characters by itself, so a key is also found inside quotes,
// commas or brackets, and without them.
void AddKeys(std::string_view word, std::vector<std::string>& secrets) {
    std::size_t begin = 0;
    while ((begin = word.find_first_of(KEY_CHARACTERS, begin)) != std::string_view::npos) {
        // The search gives `npos` if the run reaches the end of the word, hence the minimum.
        const std::size_t end = std::min(word.find_first_not_of(KEY_CHARACTERS, begin), word.size());
        const std::string_view piece = word.substr(begin, end - begin);
        if (LooksLikeKey(piece)) secrets.emplace_back(piece);
        begin = end;
    }
}

}  // namespace

std::vector<std::string> TypedSecrets::Find(std::span<const std::string> words,
                                            std::span<const CommandPtr> commands) {
    std::vector<std::string> secrets;
    for (const CommandPtr& command : commands) {
        const std::vector<CommandArg>& arguments = command->Arguments();
        // Word 0 is the command's name, so argument `i` is word `i + 1`. Fewer words than
        // arguments may have been typed.
        for (std::size_t i = 0; i < arguments.size() && i + 1 < words.size(); ++i)
            if (IsSecretKey(arguments[i].name) && !words[i + 1].empty()) secrets.push_back(words[i + 1]);
    }
    for (const std::string& word : words) AddKeys(word, secrets);
    // Longest first, because one secret may contain another: replacing "abc" before "abc123" would
    // leave "123" readable.
    std::ranges::stable_sort(secrets, std::ranges::greater(), &std::string::size);
    return secrets;
}

std::string TypedSecrets::Replace(std::string_view line, std::span<const std::string> secrets,
                                  std::string_view by) {
    std::string text(line);
    // The search goes on after the inserted text, so `by` is never searched itself. The secrets
    // must not be empty, or the loop might not end; `Find` returns no empty ones.
    for (const std::string& secret : secrets)
        for (std::size_t at = 0; (at = text.find(secret, at)) != std::string::npos; at += by.size())
            text.replace(at, secret.size(), by);
    return text;
}

}  // namespace framework
