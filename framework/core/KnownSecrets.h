#pragma once

#include <string>
#include <string_view>

/// Secrets that can't be recognised by the JSON key in front of them: the game's own tokens, and those that
/// developers type into a command. Can be used on any thread.
namespace framework::KnownSecrets {

/// Hides this string in the log from now on. Strings of fewer than eight characters are ignored, since they
/// could be part of ordinary words.
void Add(std::string_view secret);
/// Replaces all known secrets in the text with "***".
std::string Mask(std::string text);

}  // namespace framework::KnownSecrets
