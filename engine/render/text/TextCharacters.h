#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// What readers call characters: an emoji with its skin tone or a letter with its accents counts as one.
/// Damaged UTF-8 is read as replacement characters.
int CountCharacters(std::string_view utf8);

/// The byte where each character starts, then the length of the text.
std::vector<std::size_t> CharacterOffsets(std::string_view utf8);

/// Returns what backspace leaves of a character: "ที่" loses its tone mark first, an emoji or a plain letter
/// goes as a whole.
std::string_view WithoutLastMark(std::string_view character);

/// Decodes for layout: tabs become spaces, every kind of line separator a line feed, and other control
/// characters take no room. The number of characters stays the same.
void AppendDecoded(std::string_view utf8, std::u16string& out);

/// Where each character of a decoded text starts.
void FindCharacters(std::u16string_view text, std::vector<std::uint32_t>& starts);

/// Where a decoded text may go on in a new line.
void FindLineBreaks(std::u16string_view text, std::vector<std::uint32_t>& breaks);

}  // namespace engine
