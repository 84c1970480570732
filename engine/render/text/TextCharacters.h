#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Counts characters as a reader sees them: an emoji with its skin tone or a letter with its accents is one.
/// Damaged UTF-8 is read as replacement characters.
int CountCharacters(std::string_view utf8);

/// Returns the byte offset of each character, followed by the length of the text.
std::vector<std::size_t> CharacterOffsets(std::string_view utf8);

/// Returns what is left of a character after backspace. "ที่" first loses only its tone mark and "स्त" only its
/// second letter, but an emoji or a plain letter is deleted as a whole.
std::string_view WithoutLastMark(std::string_view character);

/// Whether the first letter of a text belongs to a script that is written from right to left. Digits, spaces
/// and emoji aren't letters.
bool IsRightToLeft(std::string_view utf8);

/// Decodes text for layout. Tabs become spaces, unusual line separators become line feeds, and other control
/// characters take up no space. The number of code points stays the same.
void AppendDecoded(std::string_view utf8, std::u16string& out);

/// Finds the positions in a decoded text at which characters start.
void FindCharacters(std::u16string_view text, std::vector<std::uint32_t>& starts);

/// Finds the positions in a decoded text at which a new line may start.
void FindLineBreaks(std::u16string_view text, std::vector<std::uint32_t>& breaks);

}  // namespace engine
