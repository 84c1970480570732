#pragma once

#include "framework/console/Command.h"

/// Finds what nobody else may read in a line that was typed.
namespace framework::TypedSecrets {

/// The words that stand where one of these commands wants a secret, and whatever looks like a key, wherever
/// it stands. The first word is the command's name.
std::vector<std::string> Find(std::span<const std::string> words, std::span<const CommandPtr> commands);

/// The line with another text in their place.
std::string Replace(std::string_view line, std::span<const std::string> secrets, std::string_view by);

}  // namespace framework::TypedSecrets
