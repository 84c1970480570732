#pragma once

#include <string>
#include <string_view>

namespace framework {

/// The text as it may be logged: where a JSON key names a login token, a purchase receipt or an e-mail
/// address, "***" stands in place of the value. It needs no valid JSON and also finds JSON that is quoted
/// inside a text. A null stays. What looks like the beginning of such a value but never ends is masked up to
/// the end.
std::string MaskSecrets(std::string_view text);

/// All but the last four characters as asterisks: enough to tell one secret from another.
std::string MaskBeginning(std::string_view secret);

/// Whether values of this name are such secrets.
bool IsSecretKey(std::string_view key);

}  // namespace framework
