#pragma once

#include "framework/console/Command.h"

/// Finds and replaces secrets, such as login tokens, in typed command lines.
namespace framework::TypedSecrets {

/// Finds the secrets in a typed line: everything that looks like a key, and the arguments that are secret in
/// any of `commands`. The first word is the typed name, and `commands` are those that it may mean.
std::vector<std::string> Find(std::span<const std::string> words, std::span<const CommandPtr> commands);

std::string Replace(std::string_view line, std::span<const std::string> secrets, std::string_view by);

}  // namespace framework::TypedSecrets
