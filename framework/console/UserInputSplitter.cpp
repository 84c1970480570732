/*
 * Cuts the line at each space outside quotes and strips the quotes at both ends of every piece.
 * Repeated spaces give empty pieces, which are dropped.
 */
#include "framework/console/UserInputSplitter.h"

#include <algorithm>

namespace framework {
namespace {

void AddWord(std::vector<std::string>& words, std::string_view piece) {
    if (piece.empty()) return;
    const std::size_t begin = std::min(piece.find_first_not_of('"'), piece.size());
    // For a piece of quotes only, `npos + 1` wraps to 0 and the maximum below makes the length 0.
    // So "" typed as an argument still counts as a word, an empty one.
    const std::size_t end = piece.find_last_not_of('"') + 1;
    words.emplace_back(piece.substr(begin, std::max(begin, end) - begin));
}

}  // namespace

std::vector<std::string> UserInputSplitter::Split(std::string_view text) {
    std::vector<std::string> words;
    const bool isBalanced = std::ranges::count(text, '"') % 2 == 0;
    bool isQuoted = false;
    std::size_t begin = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"') isQuoted = !isQuoted;
        if (text[i] != ' ' || isQuoted || !isBalanced) continue;
        AddWord(words, text.substr(begin, i - begin));
        begin = i + 1;
    }
    AddWord(words, text.substr(begin));
    return words;
}

}  // namespace framework
