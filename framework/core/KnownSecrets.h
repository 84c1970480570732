#pragma once

#include <string>
#include <string_view>

/// Secrets that can't be told by what stands in front of them: the game's own tokens, and those that
/// developers type into a command. For any thread.
namespace framework::KnownSecrets {

/// From now on no line of the log shows this text. One of less than eight characters is no secret: it would
/// be masked in other words too.
void Add(std::string_view secret);
/// The text with "***" in place of all that is known.
std::string Mask(std::string text);

}  // namespace framework::KnownSecrets
