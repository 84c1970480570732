#pragma once

#include <string>
#include <string_view>

namespace framework {

/// Returns the text in a form that may be logged: "***" replaces the values of JSON keys for tokens, purchase
/// receipts and e-mail addresses. The text needn't be valid JSON, and JSON quoted inside a string is masked
/// too. Null values are kept. A value without an end is masked up to the end of the text.
std::string MaskSecrets(std::string_view text);

/// Replaces all but the last four characters with asterisks, so that secrets can still be told apart. Short
/// secrets are replaced completely.
std::string MaskBeginning(std::string_view secret);

/// Whether the values of this JSON key are secret.
bool IsSecretKey(std::string_view key);

}  // namespace framework
